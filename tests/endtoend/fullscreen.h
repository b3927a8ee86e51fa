#pragma once

#include "endtoend/play.h"

/// Where widgets stand in the window, by their captions.
using TWidgetPlaces = std::multimap<std::string, QRect>;

/// The screen of a player who uses everything at once: 1920 x 1080, four sidebars full of widgets, two action bars, six
/// skills in the status bar and two columns of chat. The widgets are placed with the mouse.
class FullScreen : public Play {
protected:
    static constexpr QSize WindowSize{1920, 1080};

    FullScreen();

    TWidgetPlaces widgetPlaces() const;

private:
    enum EColumn { OuterLeft, InnerLeft, InnerRight, OuterRight };

    void furnishTheSquare();
    void openSidebars();
    void fillOuterLeft();
    void fillInnerLeft();
    void fillInnerRight();
    void fillActionBars() const;
    void setUpStatusAndChat() const;

    /// Drags the widget that holds the item below the others of a column, and gives it that height if it can have it.
    void place(const QString& objectName, EColumn column, int height) const;
    /// A new one that the character carries, full of all kinds of things.
    void openContainer(const QString& type, EColumn column, int height);
};
