#include "world/subjects/entering.h"

#include "world/subjects/coins.h"
#include "world/subjects/walking.h"
#include "world/view.h"

namespace localworld {

namespace {

/// What a free account is told that it misses, as clients number the features of premium.
const QByteArray AdvertisedFeatures = {"\x01\x02\x03"};
/// The reminder to renew, which clients show only during the last days of premium.
const QByteArray RenewalFeatures = {"\x0e"};

void enter(TRequest& request)
{
    TWorld& world = request.world;
    TPlayer& player = request.player;
    refuseUnless(!player.isInWorld, {});
    player.client = {};
    world.place(player, freeFieldNear(world, player.position));
    player.send(message(EToClient::WorldEntered));
    // Before the player sees himself, at which a preset of his own name takes over.
    if (player.vocation != EVocation::None)
        player.send(message(EToClient::SwitchPreset).u32(int(player.vocation)));
    TView(world, player).showAll();
    world.showEffect(player.position, "Arrival");
    player.tell(ETextMode::Login, QString("Welcome to Velmstead, %1.").arg(player.name));
    if (player.account->premiumUntil) {
        const QByteArray& features = player.account->isPremium() ? RenewalFeatures : AdvertisedFeatures;
        player.send(message(EToClient::PremiumTrigger).u8(features.size()).raw(features));
    }
    for (const auto& hook : world.entered)
        hook(world, player);
    world.visit(player);
}

void quit(TRequest& request)
{
    TPlayer& player = request.player;
    refuseUnless(!player.is(EState::Fighting) || player.is(EState::Protected),
                 "You can't leave in the midst of a fight.");
    logOut(request.world, player);
}

}

void logIn(TPlayer& player, bool hasOptionalPvp, bool hostsTournament, const QString& storePicturesUrl)
{
    constexpr bool MayReportBugs = true, MayChangePvpFrames = true, HasExpertMode = true;
    constexpr int OpenPvp = 0, OptionalPvp = 1, NoTournament = 0, RegularTournament = 1;
    constexpr int ExperienceBonus = 0, PricePercent = 100;
    player.isLoggedIn = true;
    auto out = message(EToClient::LoginSuccess).u32(player.id).u16(TWorld::Beat);
    out.decimal(0, SpeedFormula.factor).decimal(0, SpeedFormula.offset).decimal(0, SpeedFormula.constant);
    out.u8(MayReportBugs).u8(MayChangePvpFrames).u8(HasExpertMode).text(storePicturesUrl);
    out.u16(CoinsInPacket).u8(hasOptionalPvp ? OptionalPvp : OpenPvp);
    if (hostsTournament)
        out.u8(RegularTournament).u32(ExperienceBonus).u8(PricePercent);
    else
        out.u8(NoTournament);
    player.send(out);
    player.send(message(EToClient::PendingStateEntered));
}

void logOut(TWorld& world, TPlayer& player)
{
    if (player.isInWorld) {
        world.showEffect(player.position, "Departure");
        leaveWorld(world, player);
    }
    player.isLoggedIn = false;
    for (const auto& hook : world.loggedOut)
        hook(world, player);
    // The client keeps its last picture.
    player.outbox.clear();
}

void leaveWorld(TWorld& world, TPlayer& player)
{
    for (const auto& hook : world.leaving)
        hook(world, player);
    world.lift(player);
}

void addEntering(TWorld& world)
{
    world.on(EFromClient::EnterWorld, enter);
    world.on(EFromClient::QuitGame, quit);
}

}
