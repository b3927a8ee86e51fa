#include "world/subjects/belongings.h"
#include "world/subjects/entering.h"

namespace localworld {

namespace {

constexpr int ReactionMilliseconds = 500;
/// From where players begin.
constexpr QPoint Place(4, 0);

/// A second player for who has only one client. She sends the messages that a client would: she chats, joins parties,
/// lets everybody inspect her and gives a pearl for anything.
class TCompanion {
public:
    explicit TCompanion(TWorld& world) : world(world), self(findSelf(world))
    {
        self.position = self.home = self.home + Place;
        self.inspection.isOpenToAll = true;
        logIn(self);
        react();
        world.every(ReactionMilliseconds, [this] { react(); });
        world.heard.push_back([this](const THeard& heard) { listen(heard); });
    }

private:
    static TPlayer& findSelf(TWorld& world)
    {
        return *std::ranges::find_if(world.characters(), &TPlayer::isPlayedByServer);
    }

    static TByteWriter request(EFromClient type) { return TByteWriter().u8(type); }

    void react()
    {
        self.outbox.clear();
        if (!self.isInWorld && self.isLoggedIn)
            enter();
        for (const TPlayer* host : world.players()) {
            if (host->party.invited.contains(&self))
                world.receive(self, request(EFromClient::JoinParty).u32(host->id));
        }
        if (self.trade.partner)
            trade();
    }

    void enter()
    {
        world.receive(self, request(EFromClient::EnterWorld));
        for (const TThing& channel : world.scenery.rules.all("channel"))
            world.receive(self, request(EFromClient::JoinChannel).u16(channel.id));
    }

    void trade()
    {
        if (self.trade.shown.isEmpty())
            offerPearl();
        // At once: a later notice would cover what the player reads about the pearl.
        world.receive(self, request(EFromClient::AcceptTrade));
    }

    void offerPearl()
    {
        if (const TObjectPointer held = self.worn(ESlot::Belt))
            world.take(*held);
        const TObjectType& pearl = world.scenery.type("white pearl");
        self.wear(ESlot::Belt, TObject::make(pearl));
        auto out = request(EFromClient::TradeObject).position(TPlace::OffTheMap, quint16(ESlot::Belt), 0);
        world.receive(self, out.u16(pearl.id).u8(0).u32(self.trade.partner->id));
    }

    /// In public she only answers to her name.
    void listen(const THeard& heard)
    {
        const bool isPrivate = heard.mode == ETextMode::PrivateMessageSent;
        if (&heard.listener != &self || &heard.speaker == &self ||
            !(isPrivate || heard.text.contains(self.name, Qt::CaseInsensitive)))
            return;
        auto out = request(EFromClient::Talk).u8(heard.mode);
        if (isPrivate)
            out.text(heard.speaker.name);
        else if (heard.mode == ETextMode::ChannelStatement)
            out.u16(heard.channel);
        const std::vector<TThing>& lines = world.scenery.rules.all("chatter");
        out.text(QString(lines[spokenLines++ % lines.size()].content).replace("%1", heard.speaker.name));
        world.after(ReactionMilliseconds, [this, out] { world.receive(self, out); });
    }

    TWorld& world;
    TPlayer& self;
    size_t spokenLines = 0;
};

}

void addCompanion(TWorld& world)
{
    world.add<TCompanion>();
}

}
