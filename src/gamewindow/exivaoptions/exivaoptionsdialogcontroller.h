#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

namespace velmo::exivaoptions {
class TExivaOptionsStorage;
}

namespace velmo::gamewindow {

/// The dialog in which the player says who may find the character with the search spell. Its flags are a draft until
/// they are applied; what the server changes meanwhile replaces them.
class TExivaOptionsDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(bool allowEveryone MEMBER allowEveryone NOTIFY allowEveryoneChanged)
    Q_PROPERTY(bool allowGuild MEMBER allowGuild NOTIFY allowedGroupsChanged)
    Q_PROPERTY(bool allowParty MEMBER allowParty NOTIFY allowedGroupsChanged)
    Q_PROPERTY(bool allowVIPs MEMBER allowVIPs NOTIFY allowedGroupsChanged)
    Q_PROPERTY(bool allowCharacterWhitelist MEMBER allowCharacterWhitelist NOTIFY allowedGroupsChanged)
    Q_PROPERTY(bool allowGuildWhitelist MEMBER allowGuildWhitelist NOTIFY allowedGroupsChanged)
    Q_PROPERTY(QString characterWhitelist READ characterWhitelist NOTIFY characterWhitelistChanged)
    Q_PROPERTY(QString guildWhitelist READ guildWhitelist NOTIFY guildWhitelistChanged)

public:
    TExivaOptionsDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem);
    ~TExivaOptionsDialogController() override;

    /// The options count only in worlds with optional PvP; in others a notice says so.
    void showDialog();
    void close() override;
    void ensureItemCreated() override;

    // One name on each line, and a line feed at the end.
    QString characterWhitelist() const;
    QString guildWhitelist() const;

    /// Sends the flags and these lists. The dialog stays open.
    Q_INVOKABLE void applyButtonClicked(const QString& characters, const QString& guilds);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

signals:
    void allowEveryoneChanged();
    void allowedGroupsChanged();
    void characterWhitelistChanged();
    void guildWhitelistChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onGameSessionChanged() override;
    void onAllowEveryoneChanged();
    void onAllowedGroupsChanged();

    TSelfClosingMessageDialog notice;
    std::shared_ptr<exivaoptions::TExivaOptionsStorage> storage;

    bool allowEveryone = false;
    bool allowGuild = false;
    bool allowParty = false;
    bool allowVIPs = false;
    bool allowCharacterWhitelist = false;
    bool allowGuildWhitelist = false;
};

}
