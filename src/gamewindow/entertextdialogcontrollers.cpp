#include "gamewindow/entertextdialogcontrollers.h"

#include "shared/guardedcall.h"

namespace velmo::gamewindow {

namespace {
constexpr int EMailCodeLength = 6;
}

TGenericEnterTextDialogController::TGenericEnterTextDialogController(const QString& caption, const QString& description,
                                                                     int maxInputLength, QQmlEngine* qmlEngine,
                                                                     QQuickItem* parentItem, QObject* parent)
    : TDialogControllerBase(qmlEngine, parentItem, parent)
    , caption(caption)
    , description(description)
    , maxInputLength(maxInputLength)
{
}

void TGenericEnterTextDialogController::showDialog(const QString& text)
{
    enteredText = text;
    ensureItemCreated();
    show();
}

void TGenericEnterTextDialogController::finishDialog()
{
    destroyItems();
}

void TGenericEnterTextDialogController::ensureItemCreated()
{
    createInputItems("qrc:/qml/GenericEnterTextDialog.qml");
}

void TGenericEnterTextDialogController::createInputItems(const QString& documentUrl)
{
    if (!createItems(documentUrl))
        return;
    contentItem->setProperty("caption", caption);
    contentItem->setProperty("description", description);
    contentItem->setProperty("maxInputLength", maxInputLength);
    contentItem->setProperty("intOnly", intOnly);
    contentItem->setProperty("isCode", isCode);
    contentItem->setProperty("enteredText", enteredText);
}

void TGenericEnterTextDialogController::onCancelClicked()
{
    answer(std::nullopt);
}

void TGenericEnterTextDialogController::onOkClicked(const QString& EnteredText)
{
    if (EnteredText.isEmpty() && !acceptEmptyText)
        answer(std::nullopt);
    else
        answer(EnteredText);
}

void TGenericEnterTextDialogController::answer(const std::optional<QString>& text)
{
    closeAndAnswer([&] {
        enteredText = text.value_or(QString());
        if (text)
            emit textEntered(*text);
        else
            emit abort();
    });
}

void TGenericEnterTextDialogController::onControllerFinished()
{
    finishDialog();
}

TTwoFactorEMailCodeEnterTextDialogController::TTwoFactorEMailCodeEnterTextDialogController(
    QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent, const QString& caption, const QString& description,
    const QString& buttonDescription)
    : TGenericEnterTextDialogController(caption, description, EMailCodeLength, qmlEngine, parentItem, parent)
    , buttonDescription(buttonDescription)
{
    isCode = true;
}

void TTwoFactorEMailCodeEnterTextDialogController::setButtonVisible(bool visible)
{
    isButtonVisible = visible;
    updateItem();
}

void TTwoFactorEMailCodeEnterTextDialogController::setAdditionalInfo(const QString& text)
{
    additionalInfo = text;
    updateItem();
}

void TTwoFactorEMailCodeEnterTextDialogController::setAdditionalInfoTextVisible(bool visible)
{
    isAdditionalInfoTextVisible = visible;
    updateItem();
}

void TTwoFactorEMailCodeEnterTextDialogController::ensureItemCreated()
{
    createInputItems("qrc:/qml/TwoFactorEMailTextEnterDialog.qml");
    updateItem();
}

void TTwoFactorEMailCodeEnterTextDialogController::updateItem()
{
    if (!contentItem)
        return;
    contentItem->setProperty("buttonDescription", buttonDescription);
    contentItem->setProperty("buttonVisible", isButtonVisible);
    contentItem->setProperty("additionalInfo", additionalInfo);
    contentItem->setProperty("additionalInfoTextVisible", isAdditionalInfoTextVisible);
}

void TTwoFactorEMailCodeEnterTextDialogController::onButtonClicked()
{
    shared::callGuarded(this, [this] { emit buttonClicked(); });
}

}
