#include "endtoend/runningclient.h"

#include "client/clientcontrollers.h"
#include "client/gameapplication.h"
#include "client/gameclient.h"
#include "config/clientoptions.h"
#include "config/velmoconfig.h"
#include "endtoend/reading.h"
#include "game/igamesession.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "project/projectfolders.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"
#include "shared/qmlsupport/imageproviders.h"
#include "waituntilread.h"
#include "world/position.h"

#include <gtest/gtest.h>

using namespace velmo;

namespace {

constexpr int FramesPerSecond = 30;

auto named(const QString& objectName)
{
    return [objectName](const QQuickItem& item) { return item.objectName() == objectName; };
}

auto saying(const QString& words)
{
    return [words](const QQuickItem& item) { return item.property("text").toString().contains(words); };
}

/// QTest lets the client work before it releases the key: a slow one would take that for held, and walk on.
void tap(QWindow& window, int key, QChar text)
{
    for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease})
        qt_handleKeyEvent(&window, type, key, Qt::NoModifier, text.isNull() ? QString() : QString(text));
}

/// From front to back, up to the first shield: what lies behind that can't be clicked.
QQuickItem* search(QQuickItem* item, const std::function<bool(const QQuickItem&)>& test, bool& isCovered)
{
    if (isCovered || !item->isVisible())
        return nullptr;
    const QList<QQuickItem*> children = TRunningClient::childrenFromBackToFront(item);
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (QQuickItem* found = search(*child, test, isCovered))
            return found;
    isCovered = isCovered || item->property("mouseShieldVisible").isValid();
    return !isCovered && test(*item) ? item : nullptr;
}

}

TRunningClient::TRunningClient(const TInstallation& installation, QSize windowSize)
    : options(std::make_shared<config::TClientOptions>(installation.files)), engine(std::make_unique<QQmlEngine>())
{
    // Software draws the frames here, and would take all cores.
    options->setBoolOption(config::FrameRateLimitEnabled, true);
    options->setIntOption(config::FrameRateLimit, FramesPerSecond);

    velmo::shared::registerImageProviders(*engine);
    window = client::createMainWindow(*engine);
    window->resize(windowSize);
    window->show();
    window->requestActivate();
    gameClient = std::make_unique<client::TGameClient>(
        engine.get(), window->findChild<QQuickItem*>("placeholder"), installation.files, options,
        std::make_shared<config::TVelmoConfig>(installation.files->openConfigIni()), nullptr);
    QObject::connect(gameClient.get(), &client::TGameClient::showErrorAsPopupAndCriticalLog,
                     [](const QString& message) { qCritical().noquote() << message; });
    QObject::connect(gameClient.get(), &client::TGameClient::startFailed,
                     [](const std::exception_ptr& error) { std::rethrow_exception(error); });
    gameClient->start();
    if (!eventually([this] { return gameClient->getControllers() && window->isActive(); }))
        throw std::runtime_error("The client doesn't come to its start screen.");
}

TRunningClient::~TRunningClient()
{
    gameClient->prepareClose();
    gameClient.reset();
    window.reset();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    engine.reset();
    options->save();
    // The last session outlives its callers.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

void TRunningClient::waitForFrames(int count) const
{
    // Between two frames of the limit the window may draw again without the game having moved on.
    const auto prepared = [this] {
        const auto& session = gameClient->getCurrentGameSession();
        return session ? std::optional(session->getFrameCounter()) : std::nullopt;
    };
    const std::optional<quint32> before = prepared();
    EXPECT_TRUE(eventually([&] { return !before || prepared() != before; }));

    const QSignalSpy frames(window.get(), &QQuickWindow::frameSwapped);
    for (int seen = 0; seen < count; ++seen)
        EXPECT_TRUE(eventually([&] { return frames.count() > seen; }));
}

QList<QQuickItem*> TRunningClient::childrenFromBackToFront(const QQuickItem* item)
{
    QList<QQuickItem*> children = item->childItems();
    std::stable_sort(children.begin(), children.end(), [](auto* a, auto* b) { return a->z() < b->z(); });
    return children;
}

QQuickItem* TRunningClient::topmost(const TTest& test, QQuickItem* inside) const
{
    bool isCovered = false;
    return search(inside ? inside : window->contentItem(), test, isCovered);
}

QQuickItem* TRunningClient::await(const QString& what, const TTest& test, QQuickItem* inside) const
{
    // A new item has its place only after the layouts have run.
    QQuickItem* found = nullptr;
    const auto isThere = [&] {
        if (!topmost(test, inside))
            return false;
        waitForFrames(1);
        return (found = topmost(test, inside)) != nullptr;
    };
    if (!eventually(isThere)) {
        picture("not-found");
        throw std::runtime_error(("Not to be seen: " + what).toStdString());
    }
    return found;
}

QQuickItem* TRunningClient::find(const QString& objectName, QQuickItem* inside) const
{
    return await(objectName, named(objectName), inside);
}

QQuickItem* TRunningClient::findText(const QString& words, QQuickItem* inside) const
{
    return await(words, saying(words), inside);
}

bool TRunningClient::shows(const QString& objectName) const
{
    return topmost(named(objectName), nullptr);
}

bool TRunningClient::showsText(const QString& words, QQuickItem* inside) const
{
    return topmost(saying(words), inside);
}

bool TRunningClient::glimpses(const QString& words, QQuickItem* inside) const
{
    return eventually([&] { return showsText(words, inside); });
}

bool TRunningClient::isInGame() const
{
    return controllers().gameWindow->getGameWindowState() == "INGAME";
}

QImage TRunningClient::picture(const QString& name) const
{
    waitForFrames();
    const QImage image = window->grabWindow();
    const QDir folder(project::buildPath("pictures"));
    folder.mkpath(".");
    image.save(folder.filePath(name + ".png"));
    for (const QString& fault : spoiltTexts(*this))
        ADD_FAILURE() << name.toStdString() << ": " << fault.toStdString();
    return image;
}

QPoint TRunningClient::pointOf(const localworld::TPosition& field) const
{
    using namespace velmo::renderer;
    const QPoint pixel = toWorldPixel(velmo::worldmap::TWorldMapCoordinate(field.x, field.y, field.z));
    const QPoint inMap = session().getWorldMapCamera()->getMatrix().map(pixel + QPoint(FieldPixels, FieldPixels) / 3);
    return find("mapWindow")->mapToScene(inMap).toPoint();
}

QPoint TRunningClient::middleOf(const QQuickItem* item)
{
    return item->mapToScene(item->boundingRect().center()).toPoint();
}

void TRunningClient::hover(QPoint point) const
{
    // Menus open where the system says that the pointer is, and it may tell that at any time.
    QCursor::setPos(window->mapToGlobal(point));
    // The system reports that move, without any button: it must not come between press and release.
    QGuiApplication::sync();
    // A hand comes from the side, and moves inside things.
    QTest::mouseMove(window.get(), point - QPoint(3, 2));
    QTest::mouseMove(window.get(), point);
}

void TRunningClient::click(QPoint point, Qt::MouseButton button, Qt::KeyboardModifiers modifiers) const
{
    hover(point);
    QTest::mouseClick(window.get(), button, modifiers, point);
}

void TRunningClient::click(const QQuickItem* item, Qt::MouseButton button, Qt::KeyboardModifiers modifiers) const
{
    click(middleOf(item), button, modifiers);
}

void TRunningClient::doubleClick(QPoint point, Qt::MouseButton button) const
{
    click(point, button);
    waitForFrames();
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
    click(point, button);
    waitForFrames();
}

void TRunningClient::drag(QPoint from, QPoint to, Qt::KeyboardModifiers modifiers) const
{
    constexpr int Steps = 6;
    QTest::mouseMove(window.get(), from);
    QTest::mousePress(window.get(), Qt::LeftButton, modifiers, from);
    for (int step = 1; step <= Steps; ++step) {
        QTest::mouseEvent(QTest::MouseMove, window.get(), Qt::NoButton, modifiers, from + (to - from) * step / Steps);
        waitForFrames(1);
    }
    QTest::mouseRelease(window.get(), Qt::LeftButton, modifiers, to);
}

void TRunningClient::press(Qt::Key key, Qt::KeyboardModifiers modifiers) const
{
    EXPECT_TRUE(waitUntilRead(*window, key));
    if (modifiers != Qt::NoModifier)
        return QTest::keyClick(window.get(), key, modifiers);
    tap(*window, key, QChar::fromLatin1(QTest::keyToAscii(key)));
    QCoreApplication::processEvents();
}

void TRunningClient::hold(Qt::Key key) const
{
    QTest::keyPress(window.get(), key);
}

void TRunningClient::release(Qt::Key key) const
{
    QTest::keyRelease(window.get(), key);
}

void TRunningClient::type(const QString& text) const
{
    for (const QChar letter : text)
        QTest::keyClick(window.get(), letter.toLatin1());
    // A search begins a moment later, and moves what has been found so far.
    const QPointer<QQuickItem> field = window->activeFocusItem();
    EXPECT_TRUE(eventually([&] { return !field || !field->property("isWaiting").toBool(); }));
}

void TRunningClient::typeAhead(const QString& text) const
{
    for (const QChar letter : text)
        tap(*window, letter.toUpper().unicode(), letter);
}

void TRunningClient::resize(QSize size) const
{
    window->resize(size);
    EXPECT_TRUE(eventually([&] { return window->contentItem()->size().toSize() == size; }));
    waitForFrames();
}

void TRunningClient::signIn(const QString& email, const QString& password) const
{
    click(find("eMailAddressTextField"));
    press(Qt::Key_A, Qt::ControlModifier);
    type(email);
    click(find("passwordTextField"));
    type(password);
    press(Qt::Key_Return);
}

void TRunningClient::choose(const QString& character) const
{
    click(findText(character, find("characters")));
    press(Qt::Key_Return);
}

void TRunningClient::play(const QString& character) const
{
    choose(character);
    if (!eventually([this] { return isInGame() && session().isLoginRampUpFinished(); }))
        throw std::runtime_error("The character doesn't come into the world.");
    waitForFrames();
}

void TRunningClient::logOut() const
{
    gameClient->onExitClientRequested();
    clickText("Log Out");
    find("characters");
}

client::TClientControllers& TRunningClient::controllers() const
{
    return *gameClient->getControllers();
}

game::IGameSession& TRunningClient::session() const
{
    if (!gameClient->getCurrentGameSession())
        throw std::runtime_error("No game is running.");
    return *gameClient->getCurrentGameSession();
}
