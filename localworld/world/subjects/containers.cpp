#include "world/subjects/containers.h"

#include "world/subjects/belongings.h"
#include "world/subjects/characters.h"
#include "world/subjects/walking.h"

namespace localworld {

namespace {

constexpr int MostWindows = 16;

int freeWindow(const TPlayer& player)
{
    int window = 0;
    while (window < MostWindows - 1 && player.client.containers.contains(window))
        ++window;
    return window;
}

void close(TPlayer& player, int window)
{
    player.client.containers.erase(window);
    player.send(message(EToClient::CloseContainer).u8(window));
}

TOpenContainer& readWindow(TRequest& request)
{
    const auto open = request.player.client.containers.find(request.in.u8());
    refuseUnless(open != request.player.client.containers.end(), {});
    return open->second;
}

bool isCarried(const TPlayer& player, const TObjectPointer& container)
{
    return container && container->outermost().wearer == &player;
}

/// What a window stands for; null when that is gone or out of reach.
TObjectPointer shownContainer(TWorld& world, const TPlayer& player, const TOpenContainer& open)
{
    TObjectPointer container = open.object.lock();
    if (open.browsedField) {
        // Clients know such a window by this name.
        container = TObject::makeCompartment(world.scenery.type("box"), "Browse Field");
        container->field = open.browsedField;
    }
    return container && isWithinReach(player, *container) ? container : nullptr;
}

using TShownObjects = decltype(TOpenContainer::objects);

TShownObjects without(TShownObjects objects, int slot)
{
    objects.removeAt(slot);
    return objects;
}

/// Tells of single things that came, went or changed. False where the client needs the whole page instead.
bool sendDifference(TPlayer& player, int window, int firstIndex, int pageSize, const TShownObjects& before,
                    const TShownObjects& now)
{
    const int pageEnd = firstIndex + pageSize;
    const auto sendDeletion = [&](int slot) {
        const bool fillsPageUp = slot < pageEnd && before.size() > pageEnd;
        const QByteArray successor = fillsPageUp ? before[pageEnd].second : TByteWriter().u16(0);
        player.send(message(EToClient::DeleteInContainer).u8(window).u16(slot).raw(successor));
    };
    const auto sendFirst = [&] {
        player.send(message(EToClient::CreateInContainer).u8(window).u16(0).raw(now.first().second));
    };

    const int slot = int(std::ranges::mismatch(before, now).in1 - before.begin());
    const int lastSlot =
        before.size() - 1 -
        int(std::mismatch(before.rbegin(), before.rend(), now.rbegin(), now.rend()).first - before.rbegin());
    if (slot < firstIndex)
        return false;
    if (now.size() == before.size() + 1 && now.mid(1) == before) {
        sendFirst();
    } else if (now.size() == before.size() - 1 && now == without(before, slot)) {
        sendDeletion(slot);
    } else if (now.size() == before.size() && slot == lastSlot && slot < pageEnd) {
        player.send(message(EToClient::ChangeInContainer).u8(window).u16(slot).raw(now[slot].second));
    } else if (now.size() == before.size() && now.mid(1) == without(before, lastSlot)) {
        sendDeletion(lastSlot);
        sendFirst();
    } else {
        return false;
    }
    return true;
}

/// A bag in a bag opens in its place, and must not be mistaken for it.
QString titleOf(const TObject& container)
{
    const QString& name = container.shownName();
    return container.container && container.container->shownName() == name ? "inner " + name : name;
}

void reportWindow(TWorld& world, TPlayer& player, int window, const TObject& container)
{
    constexpr bool TakesDrops = true;
    TOpenContainer& open = player.client.containers.at(window);
    TShownObjects objects;
    for (const TObjectPointer& object : contentOf(world, open))
        objects.append({object, object->record()});
    const int capacity = container.capacity();
    open.firstIndex = std::min(open.firstIndex, std::max(0, objects.size() - 1)) / capacity * capacity;

    auto head = message(EToClient::Container).u8(window).raw(container.record()).text(titleOf(container)).u8(capacity);
    head.u8(container.container != nullptr)
        .u8(&container.outermost() == player.locker.get())
        .u8(TakesDrops)
        .u8(container.isEndless);
    const QByteArray state = TByteWriter(head).u16(open.firstIndex);
    const bool isSameWindow = std::exchange(open.head, state) == state;
    const TShownObjects before = std::exchange(open.objects, objects);
    if (isSameWindow &&
        (before == objects || sendDifference(player, window, open.firstIndex, capacity, before, objects)))
        return;
    const TShownObjects page = objects.mid(open.firstIndex, capacity);
    head.u16(objects.size()).u16(open.firstIndex).u8(page.size());
    for (const auto& [object, record] : page)
        head.raw(record);
    player.send(head);
}

void reportContainers(TWorld& world, TPlayer& player)
{
    for (const auto& [window, open] : std::map(player.client.containers)) {
        if (const TObjectPointer container = shownContainer(world, player, open))
            reportWindow(world, player, window, *container);
        else
            close(player, window);
    }
}

/// A client that is told to close a window forgets where it stood. What the player carries he will see again.
void rememberWindows(TWorld&, TPlayer& player)
{
    for (const auto& [window, open] : std::map(player.client.containers)) {
        player.record<TLastContainers>().windows[window] = open.object;
        if (!isCarried(player, open.object.lock()))
            close(player, window);
    }
}

/// Only what the character carries, and at once: a client forgets the place of what doesn't come with the login.
void reopenWindows(TWorld& world, TPlayer& player)
{
    auto& [windows, isFirstLogin] = player.record<TLastContainers>();
    if (std::exchange(isFirstLogin, false) && world.isLively)
        windows = {{0, player.worn(ESlot::Back)}, {1, bagOf(player)}};
    for (const auto& [window, remembered] : std::exchange(windows, {})) {
        if (const TObjectPointer container = remembered.lock(); isCarried(player, container))
            openContainer(player, *container, window);
    }
    reportContainers(world, player);
}

void goUp(TRequest& request)
{
    TOpenContainer& open = readWindow(request);
    const TObjectPointer container = open.object.lock();
    refuseUnless(container && container->container, {});
    open = {};
    open.object = container->container->weak_from_this();
}

void turnPage(TRequest& request)
{
    TOpenContainer& open = readWindow(request);
    open.firstIndex = request.in.u16();
}

void browseField(TRequest& request)
{
    const TPosition field = TPosition::read(request.in);
    approach(request, field);
    auto& containers = request.player.client.containers;
    if (std::ranges::none_of(containers, [&](const auto& entry) { return entry.second.browsedField == field; }))
        (containers[freeWindow(request.player)] = {}).browsedField = field;
}

void openParent(TRequest& request)
{
    const TObjectPointer object = reachObject(request, {TPosition::read(request.in)});
    refuseUnless(object->container != nullptr);
    openContainer(request.player, *object->container);
}

}

TObjects contentOf(TWorld& world, const TOpenContainer& open)
{
    if (open.browsedField)
        return world.fields[*open.browsedField].looseObjects();
    const TObjectPointer container = open.object.lock();
    return container ? container->content : TObjects();
}

void openContainer(TPlayer& player, TObject& container, std::optional<int> window)
{
    (player.client.containers[window.value_or(freeWindow(player))] = {}).object = container.weak_from_this();
}

void toggleContainer(TPlayer& player, TObject& container, int window)
{
    for (const auto& [other, open] : player.client.containers) {
        if (open.object.lock().get() == &container)
            return close(player, other);
    }
    openContainer(player, container, window);
}

void addContainers(TWorld& world)
{
    world.reports.push_back(reportContainers);
    world.leaving.push_back(rememberWindows);
    world.entered.push_back(reopenWindows);
    world.on(EFromClient::CloseContainer, [](TRequest& request) { close(request.player, request.in.u8()); });
    world.on(EFromClient::UpContainer, goUp);
    world.on(EFromClient::SeekInContainer, turnPage);
    world.on(EFromClient::BrowseField, browseField);
    world.on(EFromClient::OpenParentContainer, openParent);
    // The message to use something ends with the window that the client wishes for.
    world.uses.push_back([](TRequest& request, TObject& object) {
        if (object.type->isContainer)
            toggleContainer(request.player, object, request.in.u8());
        return object.type->isContainer;
    });
}

}
