#include "gamekeyboard.h"

class MouseButtons : public GameKeyboard {};

TEST_F(MouseButtons, AreOnlyTwoForTheGame)
{
    struct : QObject {
        bool eventFilter(QObject*, QEvent* event) override
        {
            if (event->type() == QEvent::MouseButtonPress) {
                const auto& press = static_cast<const QMouseEvent&>(*event);
                presses.push_back({press.button(), press.buttons()});
            }
            return false;
        }
        std::vector<std::pair<Qt::MouseButton, Qt::MouseButtons>> presses;
    } notes;
    window.installEventFilter(&notes);
    const auto pressBackButton = [&] {
        qt_handleMouseEvent(&window, {5, 5}, {5, 5}, Qt::LeftButton | Qt::BackButton, Qt::BackButton,
                            QEvent::MouseButtonPress, Qt::NoModifier, 1);
        QCoreApplication::processEvents();
    };

    filters.setDiscardUnhandledMouseButtons(true);
    pressBackButton();
    filters.setDiscardUnhandledMouseButtons(false);
    pressBackButton();
    const decltype(notes.presses) expected = {{Qt::NoButton, Qt::LeftButton},
                                              {Qt::BackButton, Qt::LeftButton | Qt::BackButton}};
    EXPECT_EQ(notes.presses, expected);
}
