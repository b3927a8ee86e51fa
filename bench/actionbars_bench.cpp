// modules: gamewindow_actionbars qml qmltypes project
#include "chat/chatmodemanager.h"
#include "config/actionbaroptions.h"
#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "container/containerstorage.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "game/playerdata.h"
#include "game/spells/cooldownstorage.h"
#include "gamewindow/actionbars/actionbarmanager.h"
#include "keyboard/eventfiltermanager.h"
#include "keyboard/keyboardshortcuthandler.h"
#include "keyboard/keyboardstatusstorage.h"
#include "project/projectfolders.h"
#include "qmltypes/registerqmltypes.h"
#include "shared/qmlsupport/imageproviders.h"
#include "testsession.h"

#include <benchmark/benchmark.h>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickView>
#include <QResource>
#include <QTranslator>

using namespace velmo;
using std::make_shared;

/// With what buttons for spells need.
static std::shared_ptr<TTestSession> createSession()
{
    auto session = make_shared<TTestSession>();
    session->objectAppearanceInstanceInfoStorage = make_shared<container::TObjectAppearanceInstanceInfoStorage>();
    session->containerStorage = make_shared<container::TContainerStorage>();
    session->playerData = make_shared<game::TPlayerData>();
    session->cooldownStorage = make_shared<game::TCooldownStorage>();
    session->actionBarOptions = make_shared<config::TActionBarOptions>();
    session->characterConfigurationManager = make_shared<config::TCharacterConfigurationManager>(
        nullptr, std::vector<std::shared_ptr<config::ICharacterConfigurationBase>>());
    return session;
}

/// A different spell on each button of both bars.
static std::shared_ptr<config::TClientOptions> createOptions()
{
    auto options = make_shared<config::TClientOptions>();
    options->setBoolOption(config::ActionBarShowAction2, true);
    config::THotkeySet preset = options->getCurrentHotkeySet();
    auto spell = game::getSpellTable().begin();
    for (int i = 0; i < 100; ++i, ++spell) {
        config::THotkeyActionSetting& setting = preset.actionBarMapping(1 + i / 50, 1 + i % 50);
        setting.chatText = spell->second.formulaRaw;
        setting.sendAutomatically = true;
    }
    options->storeCurrentHotkeySet(preset);
    return options;
}

/// One frame of 100 buttons whose cooldowns of two seconds run again and again, with all that their documents do about
/// it. The argument is the width of the bars, and so how many of the buttons are seen.
static void HundredCooldowns(benchmark::State& state)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
    int argc = 0;
    QGuiApplication application(argc, nullptr);
    Q_INIT_RESOURCE(documents);
    if (!QResource::registerResource(project::buildPath("bin/graphics_resources.rcc"))) {
        state.SkipWithError("The pictures are not built.");
        return;
    }
    QTranslator texts;
    if (texts.load(project::buildPath("bin/client.en")))
        QCoreApplication::installTranslator(&texts);
    qmlcomponents::registerQmlTypes();
    QQuickView view;
    velmo::shared::registerImageProviders(*view.engine());
    view.setSource(QUrl("qrc:/qml/HorizontalActionBarContainer.qml"));

    using namespace keyboard;
    const auto options = createOptions();
    const auto session = createSession();
    const auto chatMode = make_shared<chat::TChatModeManager>();
    const auto filters =
        make_shared<TEventFilterManager>(make_shared<TKeyboardShortcutHandler>(options, chatMode, session->clock),
                                         make_shared<TKeyEventHandler>(make_shared<TKeyboardStatusStorage>()),
                                         make_shared<TRecordKeyboardShortcutHandler>());
    gamewindow::TActionBarManager bars(view.rootObject(), view.engine(), view.contentItem(), options, chatMode,
                                       filters);
    bars.restoreLastAktionBarConfiguration();
    bars.setGameSession(session);
    view.rootObject()->setWidth(state.range(0));
    // The bars get their widths, and so their slots, when they are first drawn.
    view.show();
    view.grabWindow();
    state.counters["seen"] = 2 * view.rootObject()
                                     ->findChild<QQuickItem*>("actionBarContainer")
                                     ->childItems()[0]
                                     ->property("visibleSlots")
                                     .toInt();

    constexpr qint64 Frame = 16, Cooldown = 2000;
    qint64 now = 0;
    for (auto _ : state) {
        if (now % Cooldown == 0)
            for (const auto group : {game::ESpellGroup::Attack, game::ESpellGroup::Healing, game::ESpellGroup::Support})
                session->cooldownStorage->setSpellGroupCooldown(group, now, now + Cooldown);
        bars.updateCooldowns(now += Frame);
    }
}
BENCHMARK(HundredCooldowns)->Arg(60)->Arg(1216)->Arg(1900)->Unit(benchmark::kMillisecond);
