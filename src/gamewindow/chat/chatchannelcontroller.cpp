#include "gamewindow/chat/chatchannelcontroller.h"

#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "gameactions/chatgameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using namespace chat;
using namespace input;

TChatChannelController::TChatChannelController(std::shared_ptr<config::TClientOptions> options,
                                               std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
                                               bool isSecondary)
    : clientOptions(std::move(options)), mouseMapper(std::move(mouseMapper)), isSecondary(isSecondary)
{
    connect(clientOptions.get(), &config::TClientOptions::chatChannelControllerOptionsChanged, this,
            &TChatChannelController::onChatChannelControllerOptionsChanged);
    onChatChannelControllerOptionsChanged();
}

void TChatChannelController::setChatChannel(std::shared_ptr<TChatChannel> newChannel)
{
    if (newChannel != channel) {
        if (channel)
            channel->disconnect(this);

        beginResetModel();
        channel = std::move(newChannel);
        firstId = channel ? channel->firstId() : 0;
        afterLastId = channel ? channel->afterLastId() : 0;
        anchor = cursor = {};
        endResetModel();

        if (channel) {
            connect(channel.get(), &TChatChannel::idRangeChanged, this, &TChatChannelController::onIdRangeChanged);
            connect(channel.get(), &TChatChannel::isClosedChanged, this,
                    &TChatChannelController::chatChannelPropertyChanged);
            connect(channel.get(), &TChatChannel::tutorialMarkerChanged, this,
                    [this] { announceAllRows({TutorialMarkerRole}); });
        }
        emit chatChannelPropertyChanged();
    }
    emit scrollViewToEnd();
}

bool TChatChannelController::writesToLocalChat() const
{
    using enum EChatChannelIdentifierType;
    if (!channel || channel->isClosed())
        return true;
    const auto type = channel->getIdentifier()->identifierType();
    return type == Local || type == ServerLog || type == Loot || type == CharacterTracking;
}

QVariant TChatChannelController::data(const QModelIndex& index, int role) const
{
    if (!hasRow(index.row()))
        return {};

    const TChatEntryID id = idOf(index.row());
    switch (role) {
    case ChatTextRole:
        return richText(id);
    case SelectionStartRole:
        return selectedRange(id).first;
    case SelectionEndRole:
        return selectedRange(id).second;
    case TutorialMarkerRole:
        return tutorialMarkerOf(id);
    }
    return {};
}

QHash<int, QByteArray> TChatChannelController::roleNames() const
{
    return {{ChatTextRole, "chatText"},
            {SelectionStartRole, "selectionStartIndex"},
            {SelectionEndRole, "selectionEndIndex"},
            {TutorialMarkerRole, "tutorialMarker"}};
}

void TChatChannelController::startNewSelection(int row, int position)
{
    selectTextPassage(row, position, position);
}

void TChatChannelController::updateSelection(int row, int position)
{
    if (hasRow(row))
        select(anchor, {idOf(row), position});
}

void TChatChannelController::selectTextPassage(int row, int start, int end)
{
    if (hasRow(row))
        select({idOf(row), start}, {idOf(row), end});
}

void TChatChannelController::selectAll()
{
    if (hasRow(0))
        select({firstId, 0}, {idOf(0), plainTextAt(0).size()});
}

QString TChatChannelController::selectedText() const
{
    if (!hasSelection())
        return {};

    QStringList lines;
    for (TChatEntryID id = std::min(anchor, cursor).id; id <= std::max(anchor, cursor).id; ++id) {
        const auto [start, end] = selectedRange(id);
        lines.append(plainTextOfChatLine(richText(id)).mid(start, end - start));
    }
    return lines.join('\n');
}

void TChatChannelController::copySelectionToClipboard()
{
    emit publishGameAction(makeGameAction<TGameActionCopyTextToClipboard>(selectedText()));
}

void TChatChannelController::onChannelClicked(int row, int mouseButton, int keyboardModifiers)
{
    const auto provider = gameSession ? gameSession->getChatGameActionProvider() : nullptr;
    if (!provider || !hasRow(row))
        return;

    const auto player = gameSession->getPlayerCreature().lock();
    const TGameActionList actions = provider->chatLineContextMenuActions({
        .entry = channel->entryAt(idOf(row)),
        .plainText = plainTextAt(row),
        .selectedText = selectedText(),
        .ownName = player ? player->getName() : QString(),
        .inHelpChannel = channelIdOf(*channel->getIdentifier()) == HelpChannelId,
        .inSecondaryView = isSecondary,
    });
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::ChatText, mouseButton, keyboardModifiers},
                                         actions, arrangeGameActionsForContextMenu(actions, contextmenus::ChatLine)))
        emit publishGameAction(action);
}

void TChatChannelController::onChatChannelControllerOptionsChanged()
{
    const TChatLineFormat wanted{clientOptions->getBoolOption(config::ConsoleShowTimestamps),
                                 clientOptions->getBoolOption(config::ConsoleShowLevels)};
    if (std::exchange(format, wanted) == wanted)
        return;
    select({}, {});
    announceAllRows({ChatTextRole, TutorialMarkerRole});
}

void TChatChannelController::onIdRangeChanged(TChatEntryID newFirstId, TChatEntryID newAfterLastId)
{
    // A selection loses the lines that are dropped and keeps the others.
    anchor = std::max(anchor, {newFirstId, 0});
    cursor = std::max(cursor, {newFirstId, 0});

    if (newFirstId > firstId) {
        beginRemoveRows({}, int(afterLastId - newFirstId), rowCount() - 1);
        firstId = newFirstId;
        endRemoveRows();
    }
    if (newAfterLastId > afterLastId) {
        beginInsertRows({}, 0, int(newAfterLastId - afterLastId) - 1);
        afterLastId = newAfterLastId;
        endInsertRows();
    }
}

std::pair<int, int> TChatChannelController::selectedRange(TChatEntryID id) const
{
    const auto [first, last] = std::minmax(anchor, cursor);
    if (!hasSelection() || id < first.id || id > last.id)
        return {0, 0};
    return {id == first.id ? first.position : 0,
            id == last.id ? last.position : plainTextOfChatLine(richText(id)).size()};
}

void TChatChannelController::select(TTextPoint newAnchor, TTextPoint newCursor)
{
    anchor = std::max(newAnchor, {firstId, 0});
    cursor = std::max(newCursor, {firstId, 0});
    announceAllRows({SelectionStartRole, SelectionEndRole});
}

QVariant TChatChannelController::tutorialMarkerOf(TChatEntryID id) const
{
    const auto& marker = channel->tutorialMarker();
    const int start = marker && marker->entryId == id ? findKeywordInChatLine(richText(id), marker->keyword) : -1;
    if (start < 0)
        return {};
    return QVariant::fromValue(TChatTutorialMarkerRenderInfo{marker->markerId, start, marker->keyword.size()});
}

void TChatChannelController::announceAllRows(const QVector<int>& roles)
{
    if (rowCount() > 0)
        emit dataChanged(index(0), index(rowCount() - 1), roles);
}

}
