#include "config/characterconfigurationmanager.h"
#include "creatures/creature.h"
#include "dailyreward/dailyrewardstorage.h"
#include "game/playerdata.h"
#include "gamewindow/login/authenticationjsondocumenthelper.h"
#include "gamewindow/login/characterselectioncontroller.h"
#include "gamewindow/login/loginrequestuploader.h"
#include "gamewindow/login/signinwindow.h"
#include "shared/web/jsondocumenthttppostsender.h"
#include "testsession.h"

using namespace velmo;
using namespace velmo::authentication;

namespace {

constexpr char CharacterList[] = "characterselection_caption";

std::string namesIn(const QObject* selection)
{
    QStringList names;
    for (const QObject* row : selection->property("characterList").value<QList<QObject*>>())
        names += row->property("characterName").toString();
    return names.join(' ').toStdString();
}

QJsonObject objectOf(const char* json)
{
    return QJsonDocument::fromJson(json).object();
}

}

class SignIn : public SignInWindow {
protected:
    std::string listedNames() const { return namesIn(dialog()->property("controller").value<QObject*>()); }

    QSignalSpy gameLogins{login.get(), &TLogin::requestCharacterGameserverLogin};
};

TEST_F(SignIn, LeadsToTheChosenCharacterByKeyboardAlone)
{
    ASSERT_EQ(assets.run(), "");
    signIn("player@velmo.example");
    ASSERT_TRUE(shows(CharacterList));
    EXPECT_EQ(listedNames(), "Aldric Brenna Corvin Dagny Newt");
    EXPECT_EQ(premium->getRemainingPremiumDays(), 90u);
    EXPECT_EQ(window.value("passwordTextField", "text"), "");

    window.type("c");
    EXPECT_EQ(window.value("characters", "currentIndex"), 0) << "Aldric has this letter, too";
    window.type("o");
    window.press(Qt::Key_Down);
    window.press(Qt::Key_Return);
    ASSERT_TRUE(eventually([&] { return gameLogins.size() == 1; }));
    const TCharacterLoginData chosen = login->selectedCharacters().at(0);
    EXPECT_EQ(chosen.characterName, "Dagny");
    EXPECT_EQ(chosen.protectedPort, 2001);
    EXPECT_TRUE(web.login.accountThatMayPlay(login->credentials().sessionKey, "Dagny", chosen.worldName));
    EXPECT_FALSE(options->toJson().contains("lantern"));

    // After the game the list comes without the service, and remembers the choice.
    web.http.holdAnswers();
    ASSERT_TRUE(isBackAtTheMask());
    login->restart(true);
    ASSERT_TRUE(shows(CharacterList));
    EXPECT_EQ(window.value("characters", "currentIndex"), 3);
}

TEST_F(SignIn, TheListKnowsWhatPremiumAndRewardHaveBecomeInTheGameButNotInARecording)
{
    using enum EDailyRewardState;
    constexpr qint64 Day = 24 * 60 * 60 * 1000;
    web.login.describeCharacter = [](const auto&) { return QJsonObject{{"dailyrewardstate", 1}}; };
    signIn("free@velmo.example");
    ASSERT_TRUE(shows(CharacterList));

    const auto pia = creatures::TCreature::createCreature();
    pia->setCreatureType(creatures::ECreatureType::Player);
    pia->setName("Pia");
    const auto play = [&](bool isLive, bool isPremium, bool isRewardReady) {
        const auto session = std::make_shared<TTestSession>();
        session->playerCreature = pia;
        session->playerData = std::make_shared<game::TPlayerData>();
        session->dailyRewardStorage = std::make_shared<dailyreward::TDailyRewardStorage>();
        session->characterConfigurationManager = std::make_shared<config::TCharacterConfigurationManager>(
            assetsFolder.files(), std::vector<std::shared_ptr<config::ICharacterConfigurationBase>>());
        session->characterConfigurationManager->load(isLive);

        window.press(Qt::Key_Escape);
        ASSERT_TRUE(isBackAtTheMask());
        login->setGameSession(session);
        premium->setPremiumTime(isPremium, 0);
        session->dailyRewardStorage->setDailyRewardReadyToPickUp(isRewardReady);
        login->setGameSession(nullptr);
    };
    const auto listed = [&](bool isPremium, EDailyRewardState reward) {
        login->restart(false);
        if (!shows(CharacterList))
            return false;
        const auto* const selection = dialog()->property("controller").value<QObject*>();
        const auto rows = selection->property("characterList").value<QList<QObject*>>();
        return selection->property("isPremium").toBool() == isPremium &&
               rows.front()->property("dailyRewardState").toInt() == int(reward);
    };

    // The reward was collected after a server save that the service's answer did not know.
    login->restart(false);
    clock->milliseconds += Day;
    play(true, true, false);
    EXPECT_TRUE(listed(true, DailyRewardStateCollected));
    play(false, false, true);
    EXPECT_TRUE(listed(true, DailyRewardStateCollected));
    clock->milliseconds += Day;
    play(false, false, false);
    EXPECT_TRUE(listed(true, DailyRewardStateNotCollected));
}

TEST_F(SignIn, WaitsForTheAssetsAndCanGoBackMeanwhile)
{
    signIn("free@velmo.example");
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape, Qt::Key_Return}) {
        ASSERT_TRUE(shows(key == Qt::Key_Return ? CharacterList : "login_wait_please_wait"));
        window.press(key);
    }
    ASSERT_TRUE(shows("login_wait_please_wait"));
    EXPECT_TRUE(gameLogins.isEmpty());
    ASSERT_EQ(assets.run(), "");
    EXPECT_TRUE(eventually([&] { return gameLogins.size() == 1 && !dialog(); }));
}

TEST_F(SignIn, AFileThatIsMissingKeepsNobodyOut)
{
    QFile::remove(assetsFolder.path("sprites.png"));
    signIn("free@velmo.example");
    ASSERT_TRUE(shows(CharacterList));
    window.press(Qt::Key_Return);
    ASSERT_TRUE(shows("login_wait_please_wait"));
    EXPECT_NE(assets.run(), "");
    EXPECT_TRUE(eventually([&] { return gameLogins.size() == 1 && !dialog(); }));
}

TEST_F(SignIn, TellsThatNoGameCanBeginWithoutTheCatalog)
{
    QFile::remove(assetsFolder.path("catalog-content.json"));
    signIn("free@velmo.example");
    ASSERT_TRUE(shows(CharacterList));
    window.press(Qt::Key_Return);
    ASSERT_TRUE(shows("login_wait_please_wait"));
    EXPECT_NE(assets.run(), "");
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(shows("error"));
        EXPECT_EQ(dialog()->property("message"), qtTrId("gamefiles_missing_text"));
        window.press(Qt::Key_Return);
        ASSERT_TRUE(shows(CharacterList));
        window.press(Qt::Key_Return);
    }
    EXPECT_TRUE(gameLogins.isEmpty());
}

TEST_F(SignIn, EveryRefusalOfTheServiceIsTold)
{
    QByteArray answer;
    const localworld::THttpServer service([&](const auto&) { return answer; });
    login = createAuthenticationProcessController(options, premium, assets.assetManager, clock, view.engine(),
                                                  gameWindow.findDialogPlaceholder(), service.url("/"));
    for (const int code : {3, 9, 10}) {
        answer = QString(R"({"errorCode": %1, "errorMessage": "Not today."})").arg(code).toUtf8();
        login->requestLoginWithCredentials("player@velmo.example", "lantern");
        ASSERT_TRUE(shows("loginerror_caption")) << code;
        EXPECT_EQ(dialog()->property("message"), "Not today.");
        window.press(Qt::Key_Return);
        ASSERT_TRUE(eventually([&] { return !login->isRunning(); }));
    }

    answer = R"({"errorCode": 8, "showresendbutton": true})";
    login->requestLoginWithCredentials("player@velmo.example", "lantern");
    ASSERT_TRUE(shows("request_two_factor_email_code_caption"));
    EXPECT_FALSE(dialog()->property("additionalInfoTextVisible").toBool());
    const std::pair<const char*, const char*> answers[] = {
        {R"({"emailcoderequestsuccessful": true})", "request_two_factor_email_code_new_request_reply_success"},
        {"{}", "request_two_factor_email_code_new_request_reply_fail"},
        {R"({"emailcoderequestsuccessful": true})", "request_two_factor_email_code_new_request_reply_success"},
        {R"({"errorCode": 8})", "request_two_factor_email_code_new_request_reply_fail"},
    };
    for (const auto& [document, text] : answers) {
        answer = document;
        QMetaObject::invokeMethod(dialog()->property("controller").value<QObject*>(), "onButtonClicked");
        EXPECT_TRUE(eventually([&] { return dialog()->property("additionalInfo") == qtTrId(text); })) << document;
    }
}

TEST_F(SignIn, AsksAgainForAWrongSecondFactorAndCanBeCancelledThere)
{
    const struct {
        const char* email;
        const char* caption;
        const char* code;
        const char* character;
    } cases[] = {{"token@velmo.example", "request_two_factor_token_caption", "246810", "Fenna"},
                 {"code@velmo.example", "request_two_factor_email_code_caption", "135790", "Garrick"}};
    for (const auto& c : cases) {
        signIn(c.email);
        ASSERT_TRUE(shows(c.caption));
        window.press(Qt::Key_Escape);
        ASSERT_TRUE(isBackAtTheMask());
        EXPECT_EQ(login->credentials().password, "");

        signIn(c.email);
        for (const char* code : {"1", "2", c.code}) {
            ASSERT_TRUE(shows(c.caption));
            EXPECT_EQ(focusedText(), "");
            enter(code);
        }
        ASSERT_TRUE(shows(CharacterList));
        EXPECT_EQ(listedNames(), c.character);
        window.press(Qt::Key_Escape);
    }
}

TEST_F(SignIn, TellsWhyItFailedAndOffersThePasswordForRetyping)
{
    signIn("player@velmo.example", "wrong");
    ASSERT_TRUE(shows("loginerror_caption"));
    window.press(Qt::Key_Return);
    ASSERT_TRUE(isBackAtTheMask());
    window.type("lantern");
    window.press(Qt::Key_Return);
    EXPECT_TRUE(shows(CharacterList));
}

TEST_F(SignIn, TabLeadsDownTheMaskAndReturnSignsInAlsoBelowThePassword)
{
    ASSERT_TRUE(isBackAtTheMask());
    window.find("eMailAddressTextField")->forceActiveFocus();
    window.type("player@velmo.example");
    window.press(Qt::Key_Tab);
    EXPECT_EQ(window.focus(), "passwordTextField");
    window.type("lantern");
    for (const char* text : {"remember_email", "recover_account", "create_account", "login"}) {
        window.press(Qt::Key_Tab);
        EXPECT_EQ(focusedText(), qtTrId(text).toStdString());
    }
    window.press(Qt::Key_Tab);
    EXPECT_EQ(window.focus(), "showEMailButton");
    window.press(Qt::Key_Tab);
    EXPECT_FALSE(window.find("passwordTextField")->hasActiveFocus()) << "the rest of the screen has its turn";

    window.find("passwordTextField")->forceActiveFocus();
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    EXPECT_TRUE(shows(CharacterList));
}

TEST_F(SignIn, NeverTakesTheLateAnswerOfAnotherAccount)
{
    ASSERT_TRUE(eventually(
        [&] { return gameWindow.getTwitchStreamCount() > 0 && gameWindow.getHintAreaRichText().contains("lantern"); }));
    int described = 0;
    web.login.describeCharacter = [&](const auto&) { return ++described, QJsonObject(); };
    web.http.holdAnswers();
    signIn("player@velmo.example");
    ASSERT_TRUE(eventually([&] { return described == 5; }));
    window.press(Qt::Key_Escape);
    signIn("free@velmo.example");
    ASSERT_TRUE(eventually([&] { return described == 6; }));

    web.http.releaseAnswers();
    ASSERT_TRUE(shows(CharacterList));
    EXPECT_EQ(listedNames(), "Pia");
    EXPECT_FALSE(premium->isPremium());
}

TEST_F(SignIn, ForgetsThePasswordAlsoWhenAnotherAccountWasStillSignedIn)
{
    signIn("player@velmo.example");
    ASSERT_TRUE(shows(CharacterList));
    login->restart(false);
    window.press(Qt::Key_Escape);

    signIn("free@velmo.example");
    ASSERT_TRUE(shows(CharacterList));
    EXPECT_EQ(window.value("passwordTextField", "text"), "");
}

TEST_F(SignIn, CancellingTheListLogsOutUnlessTheGameGoesOn)
{
    signIn("player@velmo.example");
    ASSERT_TRUE(shows(CharacterList));

    // Within one turn of the event loop, in which the machine has not stopped yet.
    login->stopLoginProcess();
    login->restart(false);
    ASSERT_TRUE(shows(CharacterList));
    window.press(Qt::Key_Escape);
    ASSERT_TRUE(isBackAtTheMask());
    EXPECT_TRUE(gameWindow.getIsAuthenticated());

    login->restart(true);
    ASSERT_TRUE(shows(CharacterList));
    window.press(Qt::Key_Escape);
    ASSERT_TRUE(isBackAtTheMask());
    EXPECT_FALSE(gameWindow.getIsAuthenticated());
    EXPECT_EQ(login->credentials().sessionKey, "");
    EXPECT_FALSE(premium->isPremium());
}

TEST_F(SignIn, ALoneTutorialCharacterEntersAtOnceEvenWhenHidden)
{
    ASSERT_EQ(assets.run(), "");
    web.login.describeCharacter = [](const auto&) { return QJsonObject{{"tutorial", true}, {"ishidden", true}}; };
    signIn("free@velmo.example");
    ASSERT_TRUE(eventually([&] { return gameLogins.size() == 1; }));
    EXPECT_TRUE(login->selectedCharacters().at(0).isTutorialCharacter);

    ASSERT_TRUE(isBackAtTheMask());
    login->restart(true);
    EXPECT_TRUE(shows(CharacterList)) << "or nobody could leave the game";
}

TEST_F(SignIn, TheSelectionStaysWithItsCharacterWhenTheListIsSortedAnew)
{
    signIn("player@velmo.example");
    ASSERT_TRUE(shows(CharacterList));
    window.press(Qt::Key_Down);
    options->setBoolOption(config::EClientOption::CharacterSelectionSortAscendingOrder, false);
    EXPECT_TRUE(eventually([&] { return window.value("characters", "currentIndex") == 3; }));
}

class CharacterSelection : public testing::Test {
protected:
    using TSelection = gamewindow::TCharacterSelectionController;
    using enum EDailyRewardState;

    static TPlaydataCharacter character(const char* name, int level, EDailyRewardState reward)
    {
        TPlaydataCharacter made;
        made.name = name;
        made.level = level;
        made.dailyRewardState = reward;
        made.dailyRewardTime = QDateTime::currentDateTime();
        return made;
    }

    QVariant firstRow(const char* property) const { return selection.getCharacterList().front()->property(property); }

    std::shared_ptr<config::TClientOptions> options = std::make_shared<config::TClientOptions>();
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    TSelection selection{options, clock, nullptr, nullptr};
    TCharacterList characters{character("Ann", 10, DailyRewardStateCollected),
                              character("bob", 9, DailyRewardStateNotAvailable),
                              character("Cid", 10, DailyRewardStateNotCollected)};
};

TEST_F(CharacterSelection, SortsPinnedFirstAndTiesByName)
{
    selection.setCharacterData(characters, {}, {});
    const auto sortedBy = [&](TSelection::EColumn column, Qt::SortOrder order) {
        QSignalSpy rebuilt(&selection, &TSelection::characterListChanged);
        selection.setSortOrder(column, order);
        EXPECT_TRUE(rebuilt.wait(60'000));
        return namesIn(&selection);
    };
    EXPECT_EQ(sortedBy(TSelection::LevelColumn, Qt::AscendingOrder), "bob Ann Cid");
    EXPECT_EQ(sortedBy(TSelection::LevelColumn, Qt::DescendingOrder), "Ann Cid bob");
    EXPECT_EQ(sortedBy(TSelection::StatusColumn, Qt::AscendingOrder), "Cid Ann bob");
    selection.onPinnedChanged("Ann", true);
    EXPECT_EQ(sortedBy(TSelection::NameColumn, Qt::DescendingOrder), "Ann Cid bob");
}

TEST_F(CharacterSelection, RewardsComeBackWithTheServerSaveUnlessTheyWereToldAfterIt)
{
    constexpr qint64 Day = 24 * 60 * 60 * 1000;
    clock->milliseconds += Day;
    characters[0].dailyRewardTime = clock->currentDateTime();
    selection.setCharacterData(characters, {}, {});
    selection.checkServerSave();
    EXPECT_EQ(firstRow("dailyRewardState"), int(DailyRewardStateCollected));

    clock->milliseconds += Day;
    selection.checkServerSave();
    EXPECT_EQ(firstRow("dailyRewardState"), int(DailyRewardStateNotCollected));

    // After a game comes what the service has told before it.
    selection.setCharacterData(characters, {}, {});
    EXPECT_EQ(firstRow("dailyRewardState"), int(DailyRewardStateNotCollected));
}

TEST_F(CharacterSelection, ATournamentWorldShowsItsCharactersOnlyWhileTheyTakePart)
{
    TPlaydataWorld arena;
    arena.name = "Arena";
    arena.tournamentServerType = ETournamentServerType::TournamentServerTypeRegular;
    characters[0].isTournamentParticipant = true;
    TPlaySessionData session;
    session.tournamentCyclePhase = ETournamentPhase::TournamentPhaseRegistration;
    selection.setCharacterData(characters, {{0, arena}}, session);
    EXPECT_EQ(firstRow("level"), "---");
    EXPECT_EQ(firstRow("world"), "Tournament Registration");

    session.tournamentCyclePhase = ETournamentPhase::TournamentPhaseRunning;
    selection.setCharacterData(characters, {{0, arena}}, session);
    EXPECT_EQ(firstRow("level"), "10");
    EXPECT_EQ(firstRow("world"), "Arena, Tournament");
    characters[0].isTournamentParticipant = false;
    selection.setCharacterData(characters, {{0, arena}}, session);
    EXPECT_EQ(firstRow("world"), "Not in a tournament");
}

TEST_F(CharacterSelection, WarnsInTheLastTwoWeeksOfPremium)
{
    selection.setAccountPremiumStatus(game::EPremiumStatus::PremiumWithEnd, 14);
    EXPECT_EQ(selection.getAccountPremiumStatus(), "Premium Account (14 days left)");
    EXPECT_FALSE(selection.getShowGetPremiumButton());
    selection.setAccountPremiumStatus(game::EPremiumStatus::PremiumWithEnd, 1);
    EXPECT_EQ(selection.getAccountPremiumStatus(), "Premium Account (<font color=\"#f86060\">1 day left</font>)");
    EXPECT_TRUE(selection.getShowGetPremiumButton());
    selection.setAccountStatus(EAccountStatus::Frozen);
    EXPECT_EQ(selection.getAccountPremiumStatus(), "Frozen Account");
}

TEST(LoginDocuments, OddValuesAreBroughtIntoRangeAndIncompleteEntriesLeftOut)
{
    using THelper = TAuthenticationJsonDocumentHelper;
    TCharacterList characters;
    TWorldList worlds;
    THelper::readPlaydata(objectOf(R"({"playdata": {"worlds": [{"id": 1, "name": "Half"}], "characters": [
        {"name": "No World"},
        {"name": "Odd", "worldid": -3, "dailyrewardstate": 7, "headcolor": 200, "legscolor": 261, "addonsflags": 2,
         "remainingentiretournamentplaytime": 60}]}})"),
                          characters, worlds);

    EXPECT_TRUE(worlds.empty());
    ASSERT_EQ(characters.size(), 1u);
    EXPECT_EQ(characters[0].worldId, 0);
    EXPECT_EQ(characters[0].dailyRewardState, EDailyRewardState::DailyRewardStateNotAvailable);
    EXPECT_EQ(characters[0].outfit, (appearances::TOutfitConfiguration{.legsColor = 5, .secondAddOn = true}));
    EXPECT_EQ(int(characters[0].playtimeType), 1);

    EXPECT_EQ(THelper::readSession({}).tournamentCyclePhase, ETournamentPhase::TournamentPhaseNone);
    EXPECT_EQ(THelper::readSession(objectOf(R"({"session": {"status": "suspended"}})")).status,
              EAccountStatus::Suspended);
    EXPECT_EQ(THelper::buildLoginDocument({}).object().keys(),
              (QStringList{"email", "password", "stayloggedin", "type"}));
}

TEST(LoginDocuments, AnAnswerWithoutSessionOrCharactersIsNoLogin)
{
    for (const char* answer : {"{}", "[]", R"({"session": {"sessionkey": "key"}})",
                               R"({"session": {"sessionkey": 5}, "playdata": {"characters": [], "worlds": []}})",
                               R"({"session": {"sessionkey": "key"}, "playdata": {"characters": {}, "worlds": []}})"}) {
        localworld::THttpServer service([answer](const auto&) { return answer; });
        TLoginRequestUploader uploader(service.url("/"), std::make_shared<shared::TJsonDocumentHttpPostSender>(),
                                       std::make_shared<TManualClock>(), nullptr, nullptr);
        QSignalSpy refusals(&uploader, &TLoginRequestUploader::loginFailedDueToInvalidServerResponse);
        uploader.sendLoginRequest({});
        EXPECT_TRUE(refusals.wait(60'000)) << answer;
    }
}

TEST_F(SignIn, TellsOfAnImportantChangeUntilThePlayerHasHadEnough)
{
    const QJsonObject message = gamewindow::readImportantBalancingMessage();
    clock->milliseconds = 1000LL * message["dateOfCurrentChanges"].toInt();

    for (const bool hasHadEnough : {false, true}) {
        signIn("player@velmo.example");
        ASSERT_TRUE(shows("balancing_message_caption"));
        if (hasHadEnough) {
            window.press(Qt::Key_Backtab, Qt::ShiftModifier);
            window.press(Qt::Key_Space);
        }
        window.press(Qt::Key_Escape);
        ASSERT_TRUE(shows(CharacterList));
        window.press(Qt::Key_Escape);
    }
    signIn("player@velmo.example");
    EXPECT_TRUE(shows(CharacterList));
}
