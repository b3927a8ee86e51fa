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
    /// The process has one. Empty before start-up has finished, in tools and in most tests; the client resets it
    /// before the engine goes.
    static inline std::shared_ptr<TDialogStackController> instance;

    explicit TDialogStackController(std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager);
    ~TDialogStackController() override;

    bool hasOpenDialogs() const { return !openDialogs.empty(); }
    bool isOpen(const TDialogControllerBase& dialog) const;

    /// Puts the dialog on top, or right below those that stay there.
    void open(TDialogControllerBase& dialog);
    /// Puts the dialog beneath all others.
    void openBeneath(TDialogControllerBase& dialog);
    void remove(TDialogControllerBase& dialog);

signals:
    /// After every change, with whether any dialog is open.
    void dialogVisible(bool Visible);

private:
    void updateDialogStack();
    void updateKeyboard();

    std::vector<TDialogControllerBase*> openDialogs;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    /// Had the keyboard before the first dialog opened.
    QPointer<QQuickItem> itemWithKeyboard;
    int updateCount = 0;
};

}
