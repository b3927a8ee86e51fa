#include "eventually.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/news/newsbuttoncontroller.h"
#include "gamewindow/news/newsdialogcontroller.h"
#include "input/gameactions.h"
#include "news/newsprotocolmessagehandler.h"
#include "testsession.h"
#include "web/httpserver.h"

#include <QJsonDocument>

using namespace velmo::gamewindow;
using namespace velmo::news;
using velmo::input::TGameActionOpenNewsDialog;

namespace {

/// The service has four news of each category, and the third of them is the tutorial's.
class NewsDialog : public DialogWindow {
protected:
    static constexpr int Count = 4;

    NewsDialog() { dialog.setGameSession(session); }

    static TNewsEntry entry(ENewsCategory category, int index)
    {
        TNewsEntry made;
        made.id = TNewsEntryID(10 * int(category) + index + 1);
        made.index = index;
        made.category = category;
        made.type = index == 2 ? ENewsType::Tutorial : ENewsType::Regular;
        made.headline = made.text = QString("News %1").arg(made.id);
        made.displayFrom = QDateTime::fromSecsSinceEpoch(1'000'000 - index, Qt::UTC);
        return made;
    }

    QByteArray answer(const localworld::THttpServer::TRequest& request)
    {
        const QJsonObject asked = QJsonDocument::fromJson(request.body).object();
        if (asked["type"] == "newsviewed") {
            viewed.push_back(asked["viewedid"].toInt());
            return "{}";
        }
        TNewsData data{.maxEditDate = 1, .categoryCounts = {{category, Count}}};
        for (int index = asked["offset"].toInt(); index < asked["offset"].toInt() + asked["count"].toInt(); ++index)
            data.news.push_back(entry(category, index));
        return QJsonDocument(writeNewsData(data)).toJson();
    }

    void open(ENewsType type)
    {
        dialog.handleGameAction(velmo::input::makeGameAction<TGameActionOpenNewsDialog>(int(type)));
    }
    bool showsAllNews() const
    {
        return eventually([&] { return window.value("newsList", "count") == Count; });
    }

    ENewsCategory category = ENewsCategory::GameContents;
    std::vector<int> viewed;
    localworld::THttpServer service{[this](const auto& request) { return answer(request); }};
    std::shared_ptr<TNewsStorage> storage = std::make_shared<TNewsStorage>();
    std::shared_ptr<TTestSession> session = [] {
        const auto made = std::make_shared<TTestSession>();
        made->newsProtocolMessageHandler = std::make_shared<TNewsProtocolMessageHandler>();
        return made;
    }();
    TNewsDialogController dialog{view.engine(), window.root(), service.url("/news"), storage};
};

}

TEST_F(NewsDialog, OpensWhatTheServerWantsAndStaysThereWhenOthersCome)
{
    category = ENewsCategory::Support;
    const TNewsEntry wanted = entry(category, 2);
    const auto shows = [&](const TNewsEntry& news) {
        return window.value("newsText", "text").toString().contains(news.text);
    };
    const auto areViewed = [&](const std::vector<int>& ids) {
        return eventually([&] { return viewed.size() >= ids.size(); }) && viewed == ids;
    };
    service.holdAnswers();
    storage->applyNewsDataFromServer({.maxEditDate = 1, .categoryCounts = {{category, Count}}, .news = {wanted}});
    open(ENewsType::Tutorial);
    EXPECT_TRUE(shows(wanted));

    service.releaseAnswers();
    ASSERT_TRUE(showsAllNews());
    EXPECT_EQ(window.value("newsList", "currentIndex"), wanted.index);
    EXPECT_TRUE(shows(wanted));
    EXPECT_TRUE(areViewed({int(wanted.id)}));

    const TNewsEntry next = entry(category, 3);
    window.press(Qt::Key_Down);
    EXPECT_TRUE(shows(next));
    EXPECT_TRUE(areViewed({int(wanted.id), int(next.id)}));
}

TEST_F(NewsDialog, FetchesTheNewsAgainForEachAccount)
{
    for (int account = 0; account < 10; ++account) {
        storage->setPlayerFlags(account % 2 == 0, false);
        service.holdAnswers();
        open(ENewsType::Regular);
        EXPECT_EQ(window.value("newsList", "emptyText").toString().toStdString(),
                  qtTrId("data_loading_wait").toStdString());
        service.releaseAnswers();
        ASSERT_TRUE(showsAllNews()) << account;
        dialog.close();
        deleteReleasedItems();
    }
}

TEST_F(NewsDialog, SaysThatNoneCanBeFetchedAndTriesAgainWhenItOpens)
{
    const auto saysWhy = [&](const char* text) {
        return eventually([&] { return window.value("newsList", "emptyText") == qtTrId(text); });
    };
    service.cutAnswers(0);
    open(ENewsType::Regular);
    EXPECT_TRUE(saysWhy("news_error_text"));

    service.releaseAnswers();
    dialog.close();
    deleteReleasedItems();
    open(ENewsType::Regular);
    EXPECT_TRUE(showsAllNews());
}

TEST_F(NewsDialog, CountsWhatItShowsFirstAsReadOnceAnotherIsChosen)
{
    open(ENewsType::Regular);
    ASSERT_TRUE(showsAllNews());
    const TNewsEntry first = entry(category, 0);
    EXPECT_FALSE(storage->getEntries().at(first.id).isRead);
    window.press(Qt::Key_Down);
    EXPECT_TRUE(storage->getEntries().at(first.id).isRead);
}

TEST_F(NewsDialog, OpensWithTheWantedNewsWheneverTheyCome)
{
    const TNewsEntry wanted = entry(category, 2);
    open(ENewsType::Tutorial);
    dialog.setGameSession(session);
    dialog.selectMainCategory(1);
    EXPECT_FALSE(dialog.isShown());
    storage->applyNewsDataFromServer({.maxEditDate = 1, .categoryCounts = {{category, Count}}, .news = {wanted}});
    dialog.handleGameAction(velmo::input::makeGameAction<velmo::input::TGameActionRefreshCompendiumNews>());
    EXPECT_TRUE(eventually([&] { return dialog.isShown(); }));
    EXPECT_TRUE(window.value("newsText", "text").toString().contains(wanted.text));
}

TEST_F(NewsDialog, ItsButtonOpensWhatItGlowsFor)
{
    TNewsButtonController button;
    std::vector<int> opened;
    QObject::connect(&button, &TNewsButtonController::publishGameAction, [&](const auto& action) {
        opened.push_back(static_cast<const TGameActionOpenNewsDialog&>(*action).newsType);
    });
    button.connectToGameSession(session);
    emit session->newsProtocolMessageHandler->showGameNewsMessage(ENewsType::Returner, true);
    EXPECT_TRUE(button.isHighlighted());
    button.click();
    button.click();
    EXPECT_EQ(opened, (std::vector{int(ENewsType::Returner), int(ENewsType::Regular)}));
}
