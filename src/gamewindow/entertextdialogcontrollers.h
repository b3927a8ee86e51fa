#pragma once

#include "gamewindow/dialogcontrollerbase.h"

#include <optional>

namespace velmo::gamewindow {

/// Asks for one line of text. Every answer closes the dialog first and is told afterwards: dialogClosed, then
/// textEntered or abort. TEditTextController is for longer texts.
class TGenericEnterTextDialogController : public TDialogControllerBase {
    Q_OBJECT

public:
    /// The length counts characters.
    TGenericEnterTextDialogController(const QString& caption, const QString& description, int maxInputLength,
                                      QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);

    /// With a text to begin with.
    virtual void showDialog(const QString& enteredText = {});
    /// Ends the dialog without a signal.
    virtual void finishDialog();
    void ensureItemCreated() override;

    // To be set before the dialog is shown.
    QString caption;
    QString description;
    int maxInputLength;
    /// Set by showDialog. After the answer it holds that; empty when the player has cancelled.
    QString enteredText;
    /// Digits, nine at most.
    bool intOnly = false;
    /// Blanks are left out before the length counts.
    bool isCode = false;
    bool acceptEmptyText = false;

public slots:
    void onCancelClicked();
    void onOkClicked(const QString& EnteredText);
    void onControllerFinished();

signals:
    void textEntered(const QString& EnteredText);

protected:
    void createInputItems(const QString& documentUrl);

private:
    /// std::nullopt for "Cancel".
    void answer(const std::optional<QString>& text);
};

/// Asks for the code that the login has sent by e-mail, and can offer to send another one.
class TTwoFactorEMailCodeEnterTextDialogController : public TGenericEnterTextDialogController {
    Q_OBJECT

public:
    TTwoFactorEMailCodeEnterTextDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent,
                                                 const QString& caption, const QString& description,
                                                 const QString& buttonDescription);

    // An open dialog follows, and the next one begins with the same.
    void setButtonVisible(bool visible);
    void setAdditionalInfo(const QString& text);
    void setAdditionalInfoTextVisible(bool visible);

    void ensureItemCreated() override;

public slots:
    void onButtonClicked();

signals:
    /// The player wants a new code; the dialog stays open.
    void buttonClicked();

private:
    void updateItem();

    const QString buttonDescription;
    QString additionalInfo;
    bool isButtonVisible = false;
    bool isAdditionalInfoTextVisible = false;
};

}
