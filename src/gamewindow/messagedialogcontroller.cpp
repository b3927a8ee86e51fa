#include "gamewindow/messagedialogcontroller.h"

#include "qmlcomponents/repeatedkeyfilter.h"
#include "shared/guardedcall.h"

namespace velmo::gamewindow {

TMessageDialogController::~TMessageDialogController()
{
    releaseLater(std::move(buttons));
}

void TMessageDialogController::showMessage(const QString& caption, const QString& message,
                                           const TMessageDialogButtons& buttons)
{
    ++messageCount;
    ensureItemCreated();
    contentItem->setProperty("textCentered", textCentered);
    contentItem->setProperty("useStyledText", useStyledText);
    contentItem->setProperty("sign", sign);
    contentItem->setProperty("customButtonLeadsToStore", customButtonLeadsToStore);
    contentItem->setProperty("caption", caption);
    contentItem->setProperty("message", message);
    setButtons(buttons);
    show();
}

void TMessageDialogController::showWarning(const QString& message, const TMessageDialogButtons& buttons)
{
    const QUrl usualSign = std::exchange(sign, QUrl("qrc:/images/icon-warning.png"));
    showMessage(qtTrId("warning"), message, buttons);
    sign = usualSign;
}

void TMessageDialogController::setButtons(const TMessageDialogButtons& newButtons)
{
    // The item shows the old ones until it has others or is gone itself.
    releaseLater(std::exchange(buttons, {}));
    if (!contentItem)
        return;

    for (const TMessageDialogButton& button : newButtons)
        buttons.push_back(std::make_unique<TMessageDialogButton>(button));
    contentItem->setProperty("buttons", QVariant::fromValue(QList<QObject*>()));
    contentItem->setProperty("buttons", QVariant::fromValue(listOf(buttons)));
}

void TMessageDialogController::ensureItemCreated()
{
    createItems("qrc:/qmlcomponents/VelmoMessageDialog.qml");
}

void TMessageDialogController::onBecameTopDialog()
{
    qmlcomponents::TRepeatedKeyFilter::letRead(*mouseShieldItem);
}

void TMessageDialogController::onDialogButtonClicked(const QVariant& Identifier)
{
    shared::callGuarded(this, [&] { click(Identifier.toInt()); });
}

void TMessageDialogController::click(int identifier)
{
    const QPointer<TMessageDialogController> self(this);
    const int answeredMessage = messageCount;
    emit buttonClicked(EMessageDialogButtonIdentifier(identifier));
    if (self && (identifier == ButtonOk || identifier == ButtonYes))
        emit acceptClicked();
    if (self && (identifier == ButtonCancel || identifier == ButtonNo))
        emit discardClicked();
    // The answer can lead to the next message in this dialog, which stays.
    if (self && closeOnButtonClick && answeredMessage == messageCount)
        close();
}

void TMessageDialogController::triggerButtonForKeySequence(const QKeySequence& keySequence)
{
    // A button can lead to the next message, which has other buttons.
    std::vector<int> identifiers;
    for (const auto& button : buttons)
        if (button->isPressedBy(keySequence))
            identifiers.push_back(button->getIdentifier());

    const QPointer<TMessageDialogController> self(this);
    for (int identifier : identifiers)
        if (self)
            onDialogButtonClicked(identifier);
}

void TMessageDialogController::onDialogReturnKeyPressed()
{
    triggerButtonForKeySequence(QKeySequence("Return"));
}

void TMessageDialogController::onDialogEscapeKeyPressed()
{
    triggerButtonForKeySequence(QKeySequence("Esc"));
}

void TMessageDialogController::onDialogKeyPressed(int Key, int Modifiers)
{
    if (Modifiers == Qt::NoModifier)
        triggerButtonForKeySequence(QKeySequence(Key));
}

}
