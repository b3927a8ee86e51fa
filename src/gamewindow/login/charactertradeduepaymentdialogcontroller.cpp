#include "gamewindow/login/charactertradeduepaymentdialogcontroller.h"

#include "config/clientoptions.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"

#include <QDateTime>

namespace velmo::gamewindow {

using config::EClientOption;

namespace {

constexpr quint32 SecondsOfPeace = 24 * 60 * 60;

quint32 now()
{
    return quint32(QDateTime::currentSecsSinceEpoch());
}

}

QHash<int, QByteArray> TDuePaymentModel::roleNames() const
{
    return {{CharacterName, "characterName"}, {DueAmount, "dueAmountString"}, {DueDate, "dueDateString"}};
}

QVariant TDuePaymentModel::dataForEntry(const trade::TDuePaymentInformation& payment, int role) const
{
    switch (role) {
    case CharacterName:
        return payment.characterName;
    case DueAmount:
        return shared::formatNumberWithSeparators(payment.dueAmount);
    case DueDate:
        return shared::formatDateTime(payment.dueTime, true);
    }
    return qtTrId("dummy_unknown");
}

TCharacterTradeDuePaymentDialogController::TCharacterTradeDuePaymentDialogController(
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), clientOptions(std::move(clientOptions))
{
}

TCharacterTradeDuePaymentDialogController::~TCharacterTradeDuePaymentDialogController()
{
    destroyItems();
}

bool TCharacterTradeDuePaymentDialogController::showDialogIfDue(
    const std::vector<trade::TDuePaymentInformation>& payments)
{
    model.setEntries(payments);
    if (payments.empty() || now() <= quint32(clientOptions->getIntOption(EClientOption::CharTradePaymentRemindAgain)))
        return false;
    ensureItemCreated();
    show();
    return true;
}

void TCharacterTradeDuePaymentDialogController::ensureItemCreated()
{
    createItems(QStringLiteral("qrc:/qml/CharacterTradeDuePaymentDialog.qml"));
}

void TCharacterTradeDuePaymentDialogController::onClosePressed(bool doNotRemindAgain)
{
    clientOptions->setIntOption(EClientOption::CharTradePaymentRemindAgain,
                                doNotRemindAgain ? int(now() + SecondsOfPeace) : 0);
    close();
}

}
