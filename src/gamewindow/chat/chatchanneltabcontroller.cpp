#include "gamewindow/chat/chatchanneltabcontroller.h"

#include "chat/chatchannelstorage.h"
#include "shared/text/texts.h"

namespace velmo::gamewindow {

using chat::TChatChannelIdentifierPointer;
using chat::TChatChannelStorage;
using namespace std::chrono_literals;

void TChatChannelTabController::setChatChannelStorage(std::shared_ptr<TChatChannelStorage> newStorage)
{
    if (storage)
        storage->disconnect(this);
    onMakeChannelWithRowIdCurrent(-1);

    beginResetModel();
    storage = std::move(newStorage);
    tabs.clear();
    for (const auto& identifier : storage ? storage->channelIdentifiers() : chat::TChatChannelIdentifierList())
        appendTab(identifier);
    endResetModel();
    if (!storage)
        return;

    using T = TChatChannelTabController;
    connect(storage.get(), &TChatChannelStorage::newChatChannelOpened, this, &T::onAddNewChatChannelTab);
    connect(storage.get(), &TChatChannelStorage::chatChannelReopend, this,
            &T::onMakeChannelWithChatChannelIdentifierCurrent);
    connect(storage.get(), &TChatChannelStorage::chatChannelRemoved, this, &T::onChatChannelRemoved);
    connect(storage.get(), &TChatChannelStorage::entryAddedToChatChannel, this, &T::onEntryAddedToChatChannel);
    onMakeChannelWithRowIdCurrent(0);
}

QVariant TChatChannelTabController::data(const QModelIndex& index, int role) const
{
    if (hasRow(index.row()) && role == ChannelNameRole)
        return shared::shownName(tabs[index.row()].identifier->displayName());
    if (hasRow(index.row()) && role == TabHighlightRole)
        return int(highlightOf(index.row()));
    return {};
}

QHash<int, QByteArray> TChatChannelTabController::roleNames() const
{
    return {{ChannelNameRole, "channelName"}, {TabHighlightRole, "tabHighlight"}};
}

void TChatChannelTabController::clearNews(const TChatChannelIdentifierPointer& identifier)
{
    const int row = rowOf(identifier);
    if (hasRow(row))
        tabs[row].hasNews = false;
    announceHighlight(row);
}

void TChatChannelTabController::onChannelTabClicked(int row, int mouseButton, int keyboardModifiers)
{
    emit chatChannelTabClicked(identifierAt(row), mouseButton, keyboardModifiers);
}

void TChatChannelTabController::setNumberOfHiddenTabs(int left, int right)
{
    hiddenLeft = std::clamp(left, 0, rowCount());
    hiddenRight = std::clamp(right, 0, rowCount());
    emit buttonHighlightsChanged();
}

void TChatChannelTabController::moveTab(int sourceRow, int targetRow)
{
    if (sourceRow == targetRow || !hasRow(sourceRow) || !hasRow(targetRow))
        return;

    beginMoveRows({}, sourceRow, sourceRow, {}, targetRow > sourceRow ? targetRow + 1 : targetRow);
    TTab tab = std::move(tabs[sourceRow]);
    tabs.erase(tabs.begin() + sourceRow);
    tabs.insert(tabs.begin() + targetRow, std::move(tab));
    endMoveRows();
    onMakeChannelWithRowIdCurrent(targetRow);
}

void TChatChannelTabController::onMakeChannelWithRowIdCurrent(int row)
{
    announceHighlight(std::exchange(currentRow, hasRow(row) ? row : -1));
    clearNews(currentIdentifier());
    emit currentRowIdChanged();
    emit currentChatChannelChanged(currentIdentifier());
}

void TChatChannelTabController::onAddNewChatChannelTab(const TChatChannelIdentifierPointer& identifier)
{
    beginInsertRows({}, rowCount(), rowCount());
    appendTab(identifier);
    endInsertRows();
    if (makeNewTabsCurrent && mayComeForward(identifier))
        onMakeChannelWithRowIdCurrent(rowCount() - 1);
}

void TChatChannelTabController::onMakeChannelWithChatChannelIdentifierCurrent(
    const TChatChannelIdentifierPointer& identifier)
{
    if (const int row = rowOf(identifier); hasRow(row) && mayComeForward(identifier))
        onMakeChannelWithRowIdCurrent(row);
}

void TChatChannelTabController::onChatChannelRemoved(const TChatChannelIdentifierPointer& identifier)
{
    const int row = rowOf(identifier);
    if (!hasRow(row))
        return;

    beginRemoveRows({}, row, row);
    tabs.erase(tabs.begin() + row);
    endRemoveRows();
    if (row <= currentRow)
        onMakeChannelWithRowIdCurrent(row < currentRow ? currentRow - 1 : std::min(row, rowCount() - 1));
    else
        emit buttonHighlightsChanged();
}

void TChatChannelTabController::onEntryAddedToChatChannel(const TChatChannelIdentifierPointer& identifier)
{
    const int row = rowOf(identifier);
    if (!hasRow(row) || row == currentRow || storage->findChannel(identifier)->isShownInSecondaryView())
        return;

    const bool wasFlashing = highlightOf(row) == Flashing;
    tabs[row].hasNews = true;
    tabs[row].flashTimer->start();
    if (!wasFlashing)
        announceHighlight(row);
}

int TChatChannelTabController::rowOf(const TChatChannelIdentifierPointer& identifier) const
{
    for (int row = 0; identifier && row < rowCount(); ++row) {
        if (*tabs[row].identifier == *identifier)
            return row;
    }
    return -1;
}

void TChatChannelTabController::appendTab(const TChatChannelIdentifierPointer& identifier)
{
    auto timer = std::make_unique<QTimer>();
    timer->setSingleShot(true);
    timer->setInterval(1s);
    connect(timer.get(), &QTimer::timeout, this, [this, identifier] { announceHighlight(rowOf(identifier)); });
    tabs.push_back({identifier, std::move(timer)});
}

void TChatChannelTabController::stepCurrentRow(int step)
{
    if (hasRow(currentRow))
        onMakeChannelWithRowIdCurrent((currentRow + step + rowCount()) % rowCount());
}

TChatChannelTabController::ETabHighlight TChatChannelTabController::highlightOf(int row) const
{
    if (row == currentRow)
        return Current;
    if (!tabs[row].hasNews)
        return Normal;
    return tabs[row].flashTimer->isActive() ? Flashing : Marked;
}

TChatChannelTabController::ETabHighlight TChatChannelTabController::newsInRows(int first, int end) const
{
    ETabHighlight news = Normal;
    for (int row = std::max(first, 0); row < std::min(end, rowCount()); ++row) {
        if (highlightOf(row) == Flashing)
            return Flashing;
        if (highlightOf(row) == Marked)
            news = Marked;
    }
    return news;
}

void TChatChannelTabController::announceHighlight(int row)
{
    if (hasRow(row))
        emit dataChanged(index(row), index(row), {TabHighlightRole});
    emit buttonHighlightsChanged();
}

}
