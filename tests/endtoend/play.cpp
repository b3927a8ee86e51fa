#include "endtoend/play.h"

#include "game/igamesession.h"
#include "project/projectfolders.h"
#include "world/worldmapstorage.h"

#include <mutex>

namespace {

struct {
    std::mutex mutex;
    QString text;
    QStringList warnings;
    QStringList expected;
} logged;

/// What the window system says about windows that are gone is no fault of the client. Without a window manager, it may
/// also refuse the focus to one that is just coming or going.
bool isAboutLostWindow(const QString& message)
{
    return message.contains("XCB error: 3 (BadWindow)") ||
           (message.contains("XCB error: 8 (BadMatch)") && message.contains("SetInputFocus"));
}

void record(QtMsgType type, const QMessageLogContext&, const QString& message)
{
    const std::lock_guard lock(logged.mutex);
    logged.text += message + '\n';
    const bool isWarning = type != QtDebugMsg && type != QtInfoMsg && !isAboutLostWindow(message);
    if (isWarning && !logged.warnings.contains(message))
        logged.warnings.append(message);
    if (type == QtFatalMsg)
        fputs(qPrintable(logged.text), stderr);
}

}

Play::Play()
{
    logged.text.clear();
    logged.warnings.clear();
    logged.expected.clear();
    qInstallMessageHandler(record);

    for (const char* name : localworld::WorldNames)
        local.server(name).world.isStill = true;
    QFile::link(velmo::project::buildPath("assets"), installation.path("assets"));
    local.web.writeConfigIni(installation.files->configFilePath(velmo::shared::ConfigIniFileName));
    client.emplace(installation);
}

Play::~Play()
{
    if (HasFailure()) {
        fputs(qPrintable(log()), stderr);
        if (client)
            client->picture("failed-" +
                            QString(testing::UnitTest::GetInstance()->current_test_info()->name()).replace('/', '-'));
    }
    client.reset();
    qInstallMessageHandler(nullptr);
    for (const QString& warning : logged.warnings) {
        if (std::ranges::none_of(logged.expected, [&](const QString& words) { return warning.contains(words); }))
            ADD_FAILURE() << "In the log: " << warning.toStdString();
    }
}

void Play::restartClient(QSize windowSize)
{
    client.reset();
    client.emplace(installation, windowSize);
}

void Play::enterWorld(const QString& character)
{
    client->signIn();
    client->play(character);
}

localworld::TObjectPointer Play::lay(const QString& type, const localworld::TPosition& field)
{
    const auto object = localworld::TObject::make(world().scenery.type(type));
    world().lay(object, field);
    waitUntilShown(field);
    return object;
}

void Play::waitUntilShown(const localworld::TPosition& field)
{
    EXPECT_TRUE(waitFor([&] {
        const auto shown = client->session().getWorldMapStorage()->getField({field.x, field.y, field.z});
        return std::ssize(shown->getAppearanceInstances()) == world().fields[field].stackSize();
    }));
    client->waitForFrames();
}

void Play::say(const QString& words) const
{
    client->type(words);
    client->press(Qt::Key_Return);
}

void Play::expectWarning(const QString& words)
{
    logged.expected.append(words);
}

QString Play::log()
{
    const std::lock_guard lock(logged.mutex);
    return logged.text;
}
