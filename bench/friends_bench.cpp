// modules: gamewindow_friends qml qmltypes
// Needs a display: xvfb-run -a build/bin/friends_bench

#include "config/clientoptions.h"
#include "documentscene.h"
#include "friends/friendsprotocolmessagehandler.h"
#include "gamewindow/friends/socialdialogcontroller.h"

using namespace velmo;
using namespace velmo::friends;

namespace {

std::vector<TFriendEntry> makeFriends(quint32 count)
{
    std::vector<TFriendEntry> friends(count);
    for (quint32 i = 0; i < count; ++i) {
        friends[i].accountID = i + 1;
        friends[i].characterName = QString("Friend %1").arg(i * 37 % count);
        friends[i].world = "Emberlake";
        friends[i].profession = "Knight";
        friends[i].level = quint16(i + 8);
        friends[i].friendGroup = EFriendGroup::Contact;
    }
    return friends;
}

/// From the server's answer to the picture.
void friendsStand(benchmark::State& state)
{
    TDocumentScene scene;
    const auto session = scene.session;
    session->friendsStorage = std::make_shared<TFriendsStorage>();
    session->friendsProtocolMessageHandler = std::make_shared<TFriendsProtocolMessageHandler>(session->friendsStorage);
    gamewindow::TSocialDialogController dialog(std::make_shared<config::TClientOptions>(), &scene.engine,
                                               scene.window.contentItem());
    dialog.setGameSession(session);
    dialog.showDialog(gamewindow::TSocialDialogController::FriendList);

    TFriendsFriendListStorage& list = *session->friendsStorage->friendList;
    const std::vector<TFriendEntry> friends = makeFriends(quint32(state.range(0)));
    measureFrames(
        state, scene.window, [&] { list.setFriends(friends); }, [&] { list.setFriends({}); });
}

}

BENCHMARK(friendsStand)->Arg(200)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
