#pragma once

#include "game/inspectobjectdata.h"
#include "gamewindow/qmlrows.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

// clang-format off
namespace velmo::config { class TClientOptions; }
namespace velmo::input { class IGameActionContext; }
// clang-format on

namespace velmo::gamewindow {

class TInspectObjectQMLData;

/// What the two dialogs of inspections have in common: entries that live as long as the dialog is open.
class TInspectDialogControllerBase : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> inspectObjectList READ getInspectObjectList NOTIFY inspectObjectListChanged)
    Q_PROPERTY(bool clientSettingSmoothFiltering READ getSmoothFiltering CONSTANT)

public:
    TInspectDialogControllerBase(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                 std::shared_ptr<config::TClientOptions> clientOptions);
    ~TInspectDialogControllerBase() override;

    void close() override;

    QList<QObject*> getInspectObjectList() const;
    bool getSmoothFiltering() const;

public slots:
    void closeDialog() { close(); }
    void okButtonClicked() { close(); }

signals:
    void inspectObjectListChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

protected:
    using TEntries = TQmlRows<TInspectObjectQMLData>;

    /// In place of those that are shown.
    void showEntries(TEntries newEntries);
    void copyToClipboard(const QString& text);

    TEntries entries;

private:
    void clearInspectObjectList();

    const std::shared_ptr<config::TClientOptions> clientOptions;
};

/// Asks the server about the object that the player inspects, and shows the answer. Answers that were not asked for
/// open nothing.
class TInspectObjectDialogController : public TInspectDialogControllerBase {
    Q_OBJECT

public:
    using TInspectDialogControllerBase::TInspectDialogControllerBase;

    void ensureItemCreated() override;
    void close() override;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void showDialog(const std::vector<velmo::game::TInspectObjectData>& InspectObjectList);
    void copyToClipboarClicked();

private:
    void sendRequest(const input::IGameActionContext& location) const;
    void onInspectObjectDataReceived(const std::vector<game::TInspectObjectData>& objects,
                                     game::EInspectionListWindow window);
};

/// Shows an inspected character. Its entries are the ten slots of the equipment by their numbers and then the character
/// itself; or none at all.
class TInspectPlayerDialogController : public TInspectDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool showCharacterInfoButton READ showsOwnCharacter NOTIFY inspectObjectListChanged)

public:
    using TInspectDialogControllerBase::TInspectDialogControllerBase;

    void ensureItemCreated() override;
    /// Emits dialogClosed twice.
    void close() override;

    bool showsOwnCharacter() const;

public slots:
    void showDialog(const std::vector<velmo::game::TInspectObjectData>& InspectObjectList);
    void openCharacterInfoClicked();
    void copyToClipboarClicked(const QString& Text) { copyToClipboard(Text); }

private:
    void onGameSessionChanged() override;
};

}
