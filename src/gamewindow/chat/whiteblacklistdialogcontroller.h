#pragma once

#include "chat/whiteblacklist.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

#include <QAbstractListModel>

namespace velmo::gamewindow {

/// One of the two lists while the player edits it. Views write "name" and "permanently" themselves.
class TWhiteBlacklistModel : public QAbstractListModel {
    Q_OBJECT

public:
    enum ERole { NameRole = Qt::UserRole + 1, PermanentlyRole };

    using QAbstractListModel::QAbstractListModel;

    void setEntries(chat::TWhiteBlacklist::TEntries entries);
    /// Without the rows that got no name.
    chat::TWhiteBlacklist::TEntries namedEntries() const;

    /// At the end.
    Q_INVOKABLE void addNewEntry();
    Q_INVOKABLE void removeEntryAtIndex(int row);

    int rowCount(const QModelIndex& /*parent*/ = {}) const override { return int(rows.size()); }
    QVariant data(const QModelIndex& index, int role) const override;
    bool setData(const QModelIndex& index, const QVariant& value, int role) override;
    QHash<int, QByteArray> roleNames() const override { return {{NameRole, "name"}, {PermanentlyRole, "permanently"}}; }

private:
    bool hasRow(int row) const { return row >= 0 && row < rowCount(); }

    chat::TWhiteBlacklist::TEntries rows;
};

/// The dialog of the ignore list. It works on copies: nothing reaches the list before the player confirms.
class TWhiteBlacklistDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QAbstractListModel* blacklistSource MEMBER blacklistSource CONSTANT)
    Q_PROPERTY(QAbstractListModel* whitelistSource MEMBER whitelistSource CONSTANT)
    Q_PROPERTY(bool blacklistActive MEMBER blacklistActive NOTIFY displayDataChanged)
    Q_PROPERTY(bool whitelistActive MEMBER whitelistActive NOTIFY displayDataChanged)
    Q_PROPERTY(bool ignoreYelling MEMBER ignoreYelling NOTIFY displayDataChanged)
    Q_PROPERTY(bool ignorePrivateMessages MEMBER ignorePrivateMessages NOTIFY displayDataChanged)
    Q_PROPERTY(bool allowVips MEMBER allowVips NOTIFY displayDataChanged)

public:
    TWhiteBlacklistDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                    std::shared_ptr<chat::TWhiteBlacklist> whiteBlacklist);
    ~TWhiteBlacklistDialogController() override { destroyItems(); }

    void ensureItemCreated() override { createItems("qrc:/qml/WhiteBlacklistDialog.qml"); }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void onOkClicked();
    void onCancelClicked() { close(); }

signals:
    void displayDataChanged();

private:
    const std::shared_ptr<chat::TWhiteBlacklist> whiteBlacklist;
    TWhiteBlacklistModel* const blacklistSource = new TWhiteBlacklistModel(this);
    TWhiteBlacklistModel* const whitelistSource = new TWhiteBlacklistModel(this);
    bool blacklistActive = true;
    bool whitelistActive = true;
    bool ignoreYelling = false;
    bool ignorePrivateMessages = false;
    bool allowVips = false;
};

}
