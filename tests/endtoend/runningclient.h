#pragma once

#include "config/installation.h"

#include <QQuickWindow>

class QQmlEngine;

namespace localworld {
struct TPosition;
}
namespace velmo::client {
class TClientControllers;
class TGameClient;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}

/// The client in a window of its own, inside the test program, and a player's eyes and hands. Whatever finds an item
/// waits until it is there, and throws, which fails the test, when it doesn't come.
class TRunningClient {
public:
    /// Returns when the start screen is there.
    explicit TRunningClient(const TInstallation& installation, QSize windowSize = {1280, 800});
    /// Leaves as "Exit" does.
    ~TRunningClient();

    void waitForFrames(int count = 2) const;

    // What the player sees. Hidden items don't count, nor those that a dialog or a menu covers.

    QQuickItem* find(const QString& objectName, QQuickItem* inside = nullptr) const;
    /// The topmost item whose text contains these words.
    QQuickItem* findText(const QString& words, QQuickItem* inside = nullptr) const;
    /// These two don't wait.
    bool shows(const QString& objectName) const;
    bool showsText(const QString& words, QQuickItem* inside = nullptr) const;
    /// For words that are gone soon, while findText still makes sure of them.
    [[nodiscard]] bool glimpses(const QString& words, QQuickItem* inside = nullptr) const;
    bool isInGame() const;
    static QList<QQuickItem*> childrenFromBackToFront(const QQuickItem* item);
    /// Also saved under its name in the build's folder "pictures", to look at. Fails the test if texts in it are
    /// spoilt.
    QImage picture(const QString& name) const;

    // What the player does. Points are those of the window.

    static QPoint middleOf(const QQuickItem* item);
    /// Where the map shows a field of the local world.
    QPoint pointOf(const localworld::TPosition& field) const;
    void click(QPoint point, Qt::MouseButton button = Qt::LeftButton, Qt::KeyboardModifiers modifiers = {}) const;
    void click(const QQuickItem* item, Qt::MouseButton button = Qt::LeftButton,
               Qt::KeyboardModifiers modifiers = {}) const;
    void clickText(const QString& words) const { click(findText(words)); }
    /// The mouse rests there.
    void hover(QPoint point) const;
    /// Slowly enough for the client to draw what the first click does.
    void doubleClick(QPoint point, Qt::MouseButton button = Qt::LeftButton) const;
    void doubleClick(const QQuickItem* item) const { doubleClick(middleOf(item)); }
    void drag(QPoint from, QPoint to, Qt::KeyboardModifiers modifiers = {}) const;
    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) const;
    void hold(Qt::Key key) const;
    void release(Qt::Key key) const;
    /// Into a search field: until what was found is there.
    void type(const QString& text) const;
    /// The beginning of a row, into its list: without the pause after which a list takes a letter for the first.
    void typeAhead(const QString& text) const;
    /// Returns when everything has its new place.
    void resize(QSize size) const;

    /// From the start screen; returns at once.
    void signIn(const QString& email = "player@velmo.example", const QString& password = "lantern") const;
    /// From the list of characters; returns at once.
    void choose(const QString& character) const;
    /// From the list of characters into the world.
    void play(const QString& character) const;
    /// Back to the list of characters.
    void logOut() const;

    velmo::client::TGameClient& client() const { return *gameClient; }
    velmo::client::TClientControllers& controllers() const;
    /// Throws between games.
    velmo::game::IGameSession& session() const;

    const std::shared_ptr<velmo::config::TClientOptions> options;
    std::unique_ptr<QQmlEngine> engine;
    std::unique_ptr<QQuickWindow> window;

private:
    using TTest = std::function<bool(const QQuickItem&)>;
    QQuickItem* topmost(const TTest& test, QQuickItem* inside) const;
    QQuickItem* await(const QString& what, const TTest& test, QQuickItem* inside) const;

    std::unique_ptr<velmo::client::TGameClient> gameClient;
};
