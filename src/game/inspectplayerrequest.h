#pragma once

namespace velmo::game {

/// What the message about inspecting players asks of the server. The last two name no player.
enum class EInspectPlayerRequest { Invite = 1, Ask, Allow, Inspect, Revoke, AllowEveryone, DontAllowEveryone };

}
