#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/messagedialogbutton.h"
#include "gamewindow/qmlrows.h"

#include <QUrl>

namespace velmo::gamewindow {

/// The client's message box: a caption, a text and a row of buttons. It serves one message after the other; a message
/// shown while another one is open takes its place.
class TMessageDialogController : public TDialogControllerBase {
    Q_OBJECT

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TMessageDialogController() override;

    void showMessage(const QString& caption, const QString& message, const TMessageDialogButtons& buttons);
    /// A message with the warning sign, under the caption "Warning".
    void showWarning(const QString& message, const TMessageDialogButtons& buttons);
    /// Without an open message there are no buttons afterwards.
    void setButtons(const TMessageDialogButtons& buttons);
    /// Lets every button close its message, as TSelfClosingMessageDialog does from the start.
    void setCloseOnButtonClick(bool close) { closeOnButtonClick = close; }

    void ensureItemCreated() override;
    void onBecameTopDialog() override;

    Q_INVOKABLE void onDialogButtonClicked(const QVariant& Identifier);
    Q_INVOKABLE void onDialogReturnKeyPressed();
    Q_INVOKABLE void onDialogEscapeKeyPressed();
    Q_INVOKABLE void onDialogKeyPressed(int Key, int Modifiers);

    bool closeOnButtonClick = false;
    bool textCentered = false;
    /// The message has markup; whatever in it comes from outside must be escaped.
    bool useStyledText = false;
    /// A picture left of the message.
    QUrl sign;
    /// A button with the identifier ButtonCustom that stands apart from the answers is blue and has the store's sign.
    bool customButtonLeadsToStore = false;

signals:
    void buttonClicked(velmo::gamewindow::EMessageDialogButtonIdentifier ButtonIdentifier);
    /// "Ok" or "yes", after buttonClicked.
    void acceptClicked();
    /// "Cancel" or "no", after buttonClicked.
    void discardClicked();

private:
    void click(int identifier);
    void triggerButtonForKeySequence(const QKeySequence& keySequence);

    TQmlRows<TMessageDialogButton> buttons;
    int messageCount = 0;
};

/// A message that every button closes.
class TSelfClosingMessageDialog : public TMessageDialogController {
public:
    TSelfClosingMessageDialog(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr)
        : TMessageDialogController(qmlEngine, parentItem, parent)
    {
        closeOnButtonClick = true;
    }
};

}
