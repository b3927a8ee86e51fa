#include "gamewindow/container/selectobjectamountdialogcontroller.h"

#include "container/containerprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::gamewindow {

using namespace input;

namespace {

struct TTexts {
    const char* caption;
    const char* verb;
};

TTexts textsFor(int actionType)
{
    switch (actionType) {
    case EGameActionType::StashStowStack:
        return {QT_TRID_NOOP("selectamount_stow_caption"), QT_TRID_NOOP("selectamount_stow")};
    case EGameActionType::StashRetrieve:
        return {QT_TRID_NOOP("selectamount_retrieve_caption"), QT_TRID_NOOP("selectamount_retrieve")};
    default:
        return {QT_TRID_NOOP("selectamount_move_caption"), QT_TRID_NOOP("selectamount_move")};
    }
}

quint16 typeIdOf(const payload::TContext& object)
{
    const auto* type = dynamic_cast<const TObjectApperanceTypeGameActionContext*>(object.get());
    return type ? type->getTypeId() : 0;
}

void setCount(IGameAction* action, quint32 count)
{
    if (auto* move = dynamic_cast<payload::TMove*>(action))
        move->count = quint8(count);
    else if (auto* stow = dynamic_cast<payload::TStashStack*>(action))
        stow->count = quint8(count);
    else if (auto* retrieve = dynamic_cast<payload::TStashItem*>(action))
        retrieve->count = count;
}

}

TSelectObjectAmountDialogController::TSelectObjectAmountDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                                                         QObject* parent)
    : TSessionDialog(qmlEngine, parentItem, parent)
{
}

TSelectObjectAmountDialogController::~TSelectObjectAmountDialogController()
{
    // The document reads the slot data.
    TSelectObjectAmountDialogController::destroyItems();
}

void TSelectObjectAmountDialogController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getContainerProtocolMessageHandler(),
               &container::TContainerProtocolMessageHandler::requestCloseStashDialog, this,
               &TSelectObjectAmountDialogController::onStashNoLongerAvailable);
}

void TSelectObjectAmountDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(
        action, this,
        [this](const TGameActionShowSplitStackDialog& question) {
            ask(question.action, typeIdOf(question.action->objectContext), question.action->count);
        },
        [this](const TGameActionStashOpenStowStackDialog& question) {
            ask(question.action, typeIdOf(question.action->objectContext), question.action->count);
        },
        [this](const TGameActionStashOpenRetrieveDialog& question) {
            ask(question.action, question.action->typeId, question.action->count);
        });
}

void TSelectObjectAmountDialogController::ask(std::shared_ptr<IGameAction> action, quint16 typeId, quint32 count)
{
    if (count == 1)
        emit publishGameAction(action);
    if (count <= 1)
        return;

    // The document has read the last question for good.
    destroyItems();
    pendingGameAction = std::move(action);
    slotData = std::make_unique<container::TQMLItemSlotData>(typeId, count);
    maxAmount = count;
    ensureItemCreated();
    show();
}

void TSelectObjectAmountDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/SelectObjectAmountDialog.qml");
}

void TSelectObjectAmountDialogController::close()
{
    pendingGameAction.reset();
    TDialogControllerBase::close();
}

int TSelectObjectAmountDialogController::pendingType() const
{
    return pendingGameAction ? pendingGameAction->getType() : EGameActionType::MoveObject;
}

QString TSelectObjectAmountDialogController::caption() const
{
    return qtTrId(textsFor(pendingType()).caption);
}

QString TSelectObjectAmountDialogController::message() const
{
    return qtTrId("selectamount_set_desired_number").arg(qtTrId(textsFor(pendingType()).verb));
}

void TSelectObjectAmountDialogController::setCurrentAmount(uint amount)
{
    if (pendingGameAction)
        slotData->setCount(std::clamp(amount, 1u, maxAmount));
}

void TSelectObjectAmountDialogController::okButtonClicked()
{
    const auto action = pendingGameAction;
    if (!action)
        return close();
    setCount(action.get(), slotData->getCount());
    closeAndAnswer([&] { emit publishGameAction(action); });
}

void TSelectObjectAmountDialogController::onStashNoLongerAvailable()
{
    if (pendingType() != EGameActionType::MoveObject)
        close();
}

}
