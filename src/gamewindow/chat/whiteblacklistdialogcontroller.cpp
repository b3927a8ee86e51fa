#include "gamewindow/chat/whiteblacklistdialogcontroller.h"

namespace velmo::gamewindow {

using chat::TWhiteBlacklist;

namespace {
const QLatin1String PlaceholderName("new entry");
}

void TWhiteBlacklistModel::setEntries(TWhiteBlacklist::TEntries entries)
{
    beginResetModel();
    rows = std::move(entries);
    endResetModel();
}

TWhiteBlacklist::TEntries TWhiteBlacklistModel::namedEntries() const
{
    TWhiteBlacklist::TEntries entries = rows;
    std::erase_if(entries, [](const auto& entry) { return entry.name.isEmpty() || entry.name == PlaceholderName; });
    return entries;
}

void TWhiteBlacklistModel::addNewEntry()
{
    beginInsertRows({}, rowCount(), rowCount());
    rows.push_back({PlaceholderName});
    endInsertRows();
}

void TWhiteBlacklistModel::removeEntryAtIndex(int row)
{
    if (!hasRow(row))
        return;
    beginRemoveRows({}, row, row);
    rows.erase(rows.begin() + row);
    endRemoveRows();
}

QVariant TWhiteBlacklistModel::data(const QModelIndex& index, int role) const
{
    if (hasRow(index.row()) && role == NameRole)
        return rows[index.row()].name;
    if (hasRow(index.row()) && role == PermanentlyRole)
        return rows[index.row()].permanently;
    return {};
}

bool TWhiteBlacklistModel::setData(const QModelIndex& index, const QVariant& value, int role)
{
    if (hasRow(index.row()) && role == NameRole)
        rows[index.row()].name = value.toString();
    else if (hasRow(index.row()) && role == PermanentlyRole)
        rows[index.row()].permanently = value.toBool();
    else
        return false;
    emit dataChanged(index, index, {role});
    return true;
}

TWhiteBlacklistDialogController::TWhiteBlacklistDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                                                 std::shared_ptr<TWhiteBlacklist> whiteBlacklist)
    : TSessionDialog(qmlEngine, parentItem), whiteBlacklist(std::move(whiteBlacklist))
{
}

void TWhiteBlacklistDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (!action || action->getType() != input::EGameActionType::ShowIgnorelist)
        return;

    blacklistActive = whiteBlacklist->blacklistActive();
    whitelistActive = whiteBlacklist->whitelistActive();
    ignoreYelling = whiteBlacklist->ignoreYelling();
    ignorePrivateMessages = whiteBlacklist->ignorePrivateMessages();
    allowVips = whiteBlacklist->allowVips();
    emit displayDataChanged();
    blacklistSource->setEntries(whiteBlacklist->blacklistEntries());
    whitelistSource->setEntries(whiteBlacklist->whitelistEntries());

    ensureItemCreated();
    show();
}

void TWhiteBlacklistDialogController::onOkClicked()
{
    whiteBlacklist->setBlacklistActive(blacklistActive);
    whiteBlacklist->setWhitelistActive(whitelistActive);
    whiteBlacklist->setIgnoreYelling(ignoreYelling);
    whiteBlacklist->setIgnorePrivateMessages(ignorePrivateMessages);
    whiteBlacklist->setAllowVips(allowVips);
    whiteBlacklist->setEntries(whitelistSource->namedEntries(), blacklistSource->namedEntries());
    close();
}

}
