#include "gamewindow/inspect/inspectdialogcontrollers.h"

#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "gamewindow/inspect/inspectobjectqmldata.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "protocol/gameactioncontexthelper.h"
#include "shared/guardedcall.h"
#include "trade/npctradeprotocolmessagehandler.h"
#include "trade/playertradehandlers.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

namespace velmo::gamewindow {

using namespace input;
using game::TGameProtocolMessageHandler;
using game::TInspectObjectData;

namespace {

constexpr int InspectionOfPlace = 0;

}

TInspectDialogControllerBase::TInspectDialogControllerBase(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                                           std::shared_ptr<config::TClientOptions> clientOptions)
    : TSessionDialog(qmlEngine, parentItem), clientOptions(std::move(clientOptions))
{
}

TInspectDialogControllerBase::~TInspectDialogControllerBase()
{
    destroyItems();
}

void TInspectDialogControllerBase::close()
{
    destroyItems();
    clearInspectObjectList();
    TDialogControllerBase::close();
}

QList<QObject*> TInspectDialogControllerBase::getInspectObjectList() const
{
    return listOf(entries);
}

bool TInspectDialogControllerBase::getSmoothFiltering() const
{
    return clientOptions && clientOptions->isSmoothFilteringEnabled();
}

void TInspectDialogControllerBase::showEntries(TEntries newEntries)
{
    if (!closeAndSurvive())
        return;
    entries = std::move(newEntries);
    emit inspectObjectListChanged();
    ensureItemCreated();
    show();
}

void TInspectDialogControllerBase::copyToClipboard(const QString& text)
{
    shared::callGuarded(this,
                        [&] { emit publishGameAction(makeGameAction<TGameActionCopyTrustedTextToClipboard>(text)); });
}

void TInspectDialogControllerBase::clearInspectObjectList()
{
    // They go only when nobody lists them any more.
    const TEntries taken = std::exchange(entries, {});
    emit inspectObjectListChanged();
}

void TInspectObjectDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/InspectObjectDialog.qml");
}

void TInspectObjectDialogController::close()
{
    sessionConnections.disconnectAll();
    TInspectDialogControllerBase::close();
}

void TInspectObjectDialogController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    if (!gameSession)
        return;

    act(pGameAction, this, [this](const TGameActionInspectObject& request) {
        sessionConnections.disconnectAll();
        follow(gameSession->getGameProtocolMessageHandler(), &TGameProtocolMessageHandler::inspectObjectDataReceived,
               this, &TInspectObjectDialogController::onInspectObjectDataReceived);
        sendRequest(*request.locationContext);
    });
}

void TInspectObjectDialogController::sendRequest(const IGameActionContext& location) const
{
    if (const auto* good = dynamic_cast<const TLocationNpcTradeGameActionContext*>(&location)) {
        gameSession->getNPCTradeProtocolMessageHandler()->inspectGood(*good->object);
    } else if (const auto* item = dynamic_cast<const TLocationPlayerTradeGameActionContext*>(&location)) {
        gameSession->getPlayerTradeProtocolMessageHandler()->inspectTradeItem(item->index, item->side);
    } else {
        protobuf::protocol::GameclientMessageInspectObject message;
        message.set_kind(InspectionOfPlace);
        protocol::TGameActionContextHelper().fillObjectPosition(location, message.mutable_position());
        emit gameSession->getGameProtocolMessageHandler()->sendInspectObject(message);
    }
}

void TInspectObjectDialogController::onInspectObjectDataReceived(const std::vector<TInspectObjectData>& objects,
                                                                 game::EInspectionListWindow window)
{
    if (window == game::EInspectionListWindow::InspectObjectDialog)
        showDialog(objects);
}

void TInspectObjectDialogController::showDialog(const std::vector<TInspectObjectData>& InspectObjectList)
{
    TEntries objects;
    for (const TInspectObjectData& object : InspectObjectList)
        objects.push_back(std::make_unique<TInspectObjectQMLData>(object));
    showEntries(std::move(objects));
}

void TInspectObjectDialogController::copyToClipboarClicked()
{
    QString text;
    for (const auto& entry : entries)
        text += entry->getClipboardReadyText();
    copyToClipboard(text);
}

void TInspectPlayerDialogController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getGameProtocolMessageHandler(),
               &TGameProtocolMessageHandler::requestOpenInspectPlayerDialog, this,
               &TInspectPlayerDialogController::showDialog);
}

void TInspectPlayerDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/InspectPlayerDialog.qml");
}

void TInspectPlayerDialogController::close()
{
    const QPointer self(this);
    TInspectDialogControllerBase::close();
    if (self)
        TDialogControllerBase::close();
}

bool TInspectPlayerDialogController::showsOwnCharacter() const
{
    const auto player = gameSession ? gameSession->getPlayerCreature().lock() : nullptr;
    return player && !entries.empty() && entries.back()->objectName() == player->getName();
}

void TInspectPlayerDialogController::showDialog(const std::vector<TInspectObjectData>& InspectObjectList)
{
    showEntries(makeCharacterEntries(InspectObjectList));
}

void TInspectPlayerDialogController::openCharacterInfoClicked()
{
    shared::callGuarded(this, [this] {
        emit publishGameAction(
            makeGameAction<TGameActionOpenCyclopedia>(payload::TCyclopediaPage{.page = ECyclopediaPage::Character}));
    });
    close();
}

}
