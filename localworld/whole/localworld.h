#pragma once

#include "web/webservices.h"
#include "world/worldserver.h"

namespace localworld {

/// All that a client talks to, running on free ports of loopback: the web services, and the game worlds, which admit
/// those who have signed in there. Tests that need no login take a TWorldServer alone.
class TLocalWorld {
public:
    /// Throws std::runtime_error when there are no ports to be had.
    TLocalWorld();

    TWebServices web;

    /// Throws std::out_of_range for a name that is none of WorldNames.
    TWorldServer& server(const QString& worldName = WorldNames[0]) { return servers.at(worldName); }

    /// In the world that the character belongs to, from his next login on. Throws std::runtime_error for a name that no
    /// account has.
    std::shared_ptr<const TSessionRecording> record(const QString& characterName);

private:
    void openWorld(const QString& name);
    int countPlayersOnline();

    std::map<QString, TWorldServer> servers;
};

}
