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
            askFor(question.action, typeIdOf(question.action->objectContext), question.action->count);
        },
        [this](const TGameActionStashOpenStowStackDialog& question) {
            askFor(question.action, typeIdOf(question.action->objectContext), question.action->count);
        },
        [this](const TGameActionStashOpenRetrieveDialog& question) {
            askFor(question.action, question.action->typeId, question.action->count);
        });
}

void TSelectObjectAmountDialogController::askFor(const std::shared_ptr<IGameAction>& action, quint16 typeId,
                                                 quint32 count)
{
    if (count == 1)
        emit publishGameAction(action);
    if (count <= 1)
        return;

    const TTexts texts = textsFor(action->getType());
    ask({.caption = qtTrId(texts.caption),
         .message = qtTrId("selectamount_set_desired_number").arg(qtTrId(texts.verb)),
         .typeId = typeId,
         .maximum = count,
         .onChosen =
             [this, action](quint32 amount) {
                 setCount(action.get(), amount);
                 emit publishGameAction(action);
             },
         .isAboutStash = action->getType() != EGameActionType::MoveObject});
}

void TSelectObjectAmountDialogController::ask(TAmountQuestion question)
{
    // The document has read the last question for good.
    destroyItems();
    asked = std::move(question);
    slotData = std::make_unique<container::TQMLItemSlotData>(asked.typeId, asked.amount);
    ensureItemCreated();
    show();
}

void TSelectObjectAmountDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/SelectObjectAmountDialog.qml");
}

void TSelectObjectAmountDialogController::close()
{
    asked.onChosen = nullptr;
    TDialogControllerBase::close();
}

void TSelectObjectAmountDialogController::setCurrentAmount(uint amount)
{
    if (asked.onChosen)
        slotData->setCount(std::clamp(amount, 1u, asked.maximum));
}

void TSelectObjectAmountDialogController::okButtonClicked()
{
    const auto onChosen = asked.onChosen;
    if (!onChosen)
        return close();
    const quint32 amount = slotData->getCount();
    closeAndAnswer([&] { onChosen(amount); });
}

void TSelectObjectAmountDialogController::onStashNoLongerAvailable()
{
    if (asked.isAboutStash)
        close();
}

}
