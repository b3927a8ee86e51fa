#pragma once

#include <memory>
#include <QPointer>
#include <QQuickItem>
#include <vector>

namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

class TDialogControllerBase;

/// The open dialogs in their order. Only the last one is seen; it has the keyboard, which goes back to where it was
/// when no dialog is left.
class TDialogStackController : public QObject {
    Q_OBJECT

public:
    /// Empty in tools and in most tests; the client resets it before the engine goes.
    static inline std::shared_ptr<TDialogStackController> instance;

    explicit TDialogStackController(std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager);
    ~TDialogStackController() override;

    /// Not while they have stepped aside.
    bool hasOpenDialogs() const { return !openDialogs.empty(); }
    bool isOpen(const TDialogControllerBase& dialog) const;

    /// Puts the dialog on top, or right below those that stay there.
    void open(TDialogControllerBase& dialog);
    void remove(TDialogControllerBase& dialog);

    /// Lets the player see the game and click on it. The dialogs stay open.
    void stepAside();
    /// Ends that. What has opened meanwhile stays above them.
    void comeBack();

signals:
    /// Whether a dialog is seen. Also comes when that hasn't changed.
    void dialogVisible(bool Visible);

private:
    void forget(const TDialogControllerBase& dialog);
    void updateDialogStack();
    void updateKeyboard();

    std::vector<TDialogControllerBase*> openDialogs;
    std::vector<TDialogControllerBase*> asideDialogs;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    /// Had the keyboard before the first dialog opened.
    QPointer<QQuickItem> itemWithKeyboard;
    int updateCount = 0;
};

}
