#include "world/marks.h"
#include "world/storecatalog.h"
#include "world/subjects/blessings.h"
#include "world/subjects/boost.h"
#include "world/subjects/condition.h"
#include "world/subjects/dailyreward.h"
#include "world/subjects/depot.h"
#include "world/subjects/fight.h"
#include "world/subjects/friends.h"
#include "world/subjects/honours.h"
#include "world/subjects/hunting.h"
#include "world/subjects/inspection.h"
#include "world/subjects/outfits.h"
#include "world/subjects/purchases.h"

#include <bit>

namespace localworld {

namespace {

/// As clients ask for them.
enum class EPage : quint8 {
    Base,
    Statistics,
    Combat,
    Deaths,
    Kills,
    Achievements,
    Items,
    Outfits,
    Purchases,
    Inspection,
    Account,
    Titles
};
enum class ERefusal : quint8 { None, NoData, HiddenCharacter, NoInspection };
enum class EKill : quint8 { Justified, Unjustified, GuildWar, Assisted };

struct TFight {
    qint64 date = 0;
    QString text;
    EKill kind = EKill::Justified;
};

/// The latest first.
struct TFights {
    std::deque<TFight> deaths, kills;
};

/// The pages that the encyclopedia has about each character.
class TCharacterPages {
public:
    explicit TCharacterPages(TWorld& world) : world(world)
    {
        world.on(EFromClient::OpenCyclopediaCharacterInfo, [this](TRequest& request) { answer(request); });
        world.hurt.push_back([this](const TBlow& blow) { noteDeath(blow); });
    }

private:
    void answer(TRequest& request)
    {
        const quint32 id = request.in.u32();
        const auto page = EPage(request.in.u8());
        auto& characters = world.characters();
        const auto other = std::ranges::find(characters, id, &TPlayer::id);
        if (id != 0 && other == characters.end()) {
            request.player.send(message(EToClient::CyclopediaCharacterInfo).u8(page).u8(ERefusal::NoData));
            return;
        }
        TPlayer& seen = id == 0 ? request.player : *other;
        const ERefusal refusal = refusalOf(page, request.player, seen);
        auto out = message(EToClient::CyclopediaCharacterInfo).u8(page).u8(refusal);
        request.player.send(refusal == ERefusal::None ? out.raw(contentOf(page, seen, request)) : out);
    }

    static ERefusal refusalOf(EPage page, const TPlayer& viewer, const TPlayer& seen)
    {
        if (!visibilityOf(*seen.account, *viewer.account).characters)
            return ERefusal::HiddenCharacter;
        const bool mayInspect = seen.account == viewer.account || (inspectionMarks(viewer, seen) & LetsViewerInspect);
        return page == EPage::Inspection && !mayInspect ? ERefusal::NoInspection : ERefusal::None;
    }

    QByteArray contentOf(EPage page, TPlayer& seen, TRequest& request)
    {
        switch (page) {
        case EPage::Base:
            return base(seen, &seen == &request.player);
        case EPage::Statistics:
            return statistics(seen, &seen == &request.player);
        case EPage::Combat:
            return combat(seen);
        case EPage::Deaths:
        case EPage::Kills:
            return fights(page, seen, request.in);
        case EPage::Achievements:
            return achievements(seen);
        case EPage::Items:
            return items(seen);
        case EPage::Outfits:
            return outfits(seen);
        case EPage::Purchases:
            return purchases(seen);
        case EPage::Inspection:
            return inspectedPlayerRecord(world, seen);
        case EPage::Account:
            return account(seen, request.player);
        case EPage::Titles:
            return titles(seen);
        }
        throw TRefusal();
    }

    QByteArray base(TPlayer& seen, bool isOwn)
    {
        constexpr bool IsForTournaments = false;
        auto out = TByteWriter().text(seen.name).text(seen.vocationName()).u16(seen.level);
        return out.raw(seen.outfit.record()).u8(IsForTournaments).u8(isOwn).text(wornTitle(world, seen));
    }

    QByteArray statistics(TPlayer& seen, bool isOwn) const
    {
        constexpr int NoBonus = 0, UsualRate = 100, StaminaMinutes = 2400, TrainingMinutes = 600;
        /// In the order of ESkill.
        constexpr quint8 SkillNumbers[] = {1, 11, 9, 8, 10, 7, 6, 13};
        auto out = TByteWriter().u64(seen.experience).u16(seen.level).u8(levelPercent(seen));
        const auto& boost = seen.record<TExperienceBoost>();
        out.u16(experienceRate(seen)).u32(NoBonus).u16(NoBonus).u16(boost.percent(world)).u16(UsualRate);
        out.u16(boost.secondsLeft(world)).u8(isOwn && !boost.isActive(world));
        out.u16(seen.health).u16(seen.maxHealth).u16(seen.mana).u16(seen.maxMana).u8(seen.soul);
        out.u16(StaminaMinutes).u16(seen.foodSeconds).u16(TrainingMinutes).u16(seen.speed).u16(seen.baseSpeed());
        out.u32(seen.capacity()).u32(seen.capacity()).u32(seen.freeCapacity()).u8(std::size(SkillNumbers));
        for (size_t index = 0; index < std::size(SkillNumbers); ++index) {
            const TSkill& skill = seen.skills[index];
            out.u8(SkillNumbers[index]).u16(seen.levelOf(skill)).u16(skill.level).u16(skill.level);
            out.u16(skill.percent * 100);
        }
        return out;
    }

    static QByteArray combat(const TPlayer& seen)
    {
        constexpr int CriticalAndLeechSkills = 6, AllBlessings = 8, Physical = 0, Energy = 3, NoneConverted = 0;
        const int armour = armourOf(seen);
        const TObjectPointer shield = seen.worn(ESlot::Shield);
        const int defence = shield ? shield->type->armour : 0;
        const TObjectPointer weapon = seen.worn(ESlot::Weapon);
        const quint8 type = weapon && weapon->type->category == "wands_rods" ? Energy : Physical;

        TByteWriter out;
        for (int skill = 0; skill < CriticalAndLeechSkills; ++skill)
            out.u16(0).u16(0);
        out.u8(std::popcount(quint16(seen.blessings & ~BeginnersBlessing))).u8(AllBlessings);
        out.u16(attackOf(seen)).u8(type).u8(NoneConverted).u8(type).u16(armour).u16(defence);

        constexpr int DamageTypes = 11;
        out.u8(DamageTypes);
        for (int damage = 0; damage < DamageTypes; ++damage)
            out.u8(damage).u8(damage == Physical ? quint8(100 * armour / (100 + armour)) : 0);
        return out;
    }

    QByteArray fights(EPage page, TPlayer& seen, TByteReader& in)
    {
        const auto& all = page == EPage::Deaths ? fightsOf(seen).deaths : fightsOf(seen).kills;
        const int perPage = std::max<int>(1, in.u16());
        const int pageCount = std::max(1, int(all.size() + perPage - 1) / perPage);
        const int number = std::clamp<int>(in.u16(), 1, pageCount);
        const int first = (number - 1) * perPage;
        const int count = std::min(perPage, int(all.size()) - first);
        auto out = TByteWriter().u16(number).u16(pageCount).u16(count);
        for (int index = first; index < first + count; ++index) {
            out.u32(all[index].date).text(all[index].text);
            if (page == EPage::Kills)
                out.u8(all[index].kind);
        }
        return out;
    }

    QByteArray achievements(TPlayer& seen)
    {
        const auto& found = honoursOf(world, seen).achievements;
        const auto& secrets = world.scenery.rules.all("secret");
        int points = 0;
        TByteWriter entries;
        const auto add = [&](const TThing& achievement, bool isSecret) {
            const auto date = found.find(achievement.id);
            if (date == found.end())
                return;
            const int grade = achievement.value("grade").toInt();
            points += grade * grade;
            entries.u16(achievement.id).u32(date->second).u8(isSecret);
            if (isSecret)
                entries.text(achievement.name).text(achievement.content).u8(grade);
        };
        for (const TThing& achievement : world.scenery.things.all("achievement"))
            add(achievement, false);
        for (const TThing& achievement : secrets)
            add(achievement, true);
        return TByteWriter().u16(points).u16(secrets.size()).u16(found.size()).raw(entries);
    }

    QByteArray items(TPlayer& seen)
    {
        TObject& locker = lockerOf(world, seen);
        const TObjectPointer storeInbox = seen.worn(ESlot::StoreInbox);
        const std::map<int, int> lists[] = {countByType(seen.carried()),
                                            countByType(storeInbox ? storeInbox->everythingInside() : TObjects()),
                                            seen.stash, countByType(locker.content[Depot]->everythingInside()),
                                            countByType(locker.content[Inbox]->everythingInside())};
        TByteWriter out;
        for (const auto& list : lists) {
            out.u16(list.size());
            for (const auto& [type, pieces] : list)
                out.u16(type).u32(pieces);
        }
        return out;
    }

    QByteArray outfits(TPlayer& seen) const
    {
        return ownedLooks(seen, "look") + seen.outfit.colourRecord() + ownedLooks(seen, "mount") +
               seen.mount.colourRecord() + ownedLooks(seen, "summon");
    }

    QByteArray ownedLooks(TPlayer& seen, const QString& kind) const
    {
        enum class ESource : quint8 { FromTheStart, FromStore = 2 };
        constexpr quint8 BothAddons = 3;
        auto looks = outfitChoices(world.scenery, kind);
        std::erase_if(looks, [&](const auto& look) { return !owns(seen, look.first); });
        auto out = TByteWriter().u16(looks.size());
        for (const auto& [look, name] : looks) {
            out.u16(look).text(name);
            if (kind == "look")
                out.u8(BothAddons);
            const TStoreOffer* const offer = offerOf(look);
            out.u8(offer ? ESource::FromStore : ESource::FromTheStart).u32(offer ? offer->thing->id : 0);
        }
        return out;
    }

    QByteArray purchases(TPlayer& seen) const
    {
        enum EJob { Banker, Trader, Cook };
        TAccount& account = *seen.account;
        const auto& bought = account.record<TPurchases>();
        const auto& purse = account.record<TPreyPurse>();
        const auto& boost = seen.record<TExperienceBoost>();
        const int rewardBoost = boost.rewardSecondsLeft(world);
        auto out = TByteWriter().u32(boost.secondsLeft(world) - rewardBoost).u32(rewardBoost);

        auto blessings = boughtOn("Blessings", bought);
        // Death takes them, and nobody has two of a kind.
        std::erase_if(blessings, [&](const TStoreOffer* blessing) {
            return (blessing->number("blessings") & ~seen.blessings) != 0;
        });
        out.u8(blessings.size());
        for (const TStoreOffer* blessing : blessings)
            out.text(blessing->name()).u8(1);
        out.u8(purse.boughtSlots.size()).u8(purse.wildcards).u8(account.record<TRewardTickets>().accesses);
        out.u8(bought.count(CharmExpansion) > 0);

        const int hirelings = bought.count("Hireling");
        out.u8(hirelings);
        if (hirelings > 0)
            out.u8(2).u8(Banker).u8(Cook).u8(1).text("Cook's Apron").u8(1);
        else
            out.u8(0).u8(0);

        const auto houseItems = boughtOn("House", bought);
        out.u16(houseItems.size());
        for (const TStoreOffer* item : houseItems)
            out.u16(item->contents.front().type->id).text(item->name()).u8(bought.count(item->name()));
        return out;
    }

    static std::vector<const TStoreOffer*> boughtOn(const QString& shelf, const TPurchases& bought)
    {
        auto offers = TStoreCatalog::instance().onShelf(shelf);
        std::erase_if(offers, [&](const TStoreOffer* offer) { return bought.count(offer->name()) == 0; });
        return offers;
    }

    QByteArray account(const TPlayer& seen, const TPlayer& viewer)
    {
        constexpr bool CanBeSeen = true;
        if (!visibilityOf(*seen.account, *viewer.account).account)
            return TByteWriter().u8(!CanBeSeen);
        auto out = TByteWriter().u8(CanBeSeen).u8(seen.isLoggedIn).u8(seen.account->isPremium());
        return out.raw(shownHonours(world, *seen.account));
    }

    QByteArray titles(TPlayer& seen)
    {
        const THonours& honours = honoursOf(world, seen);
        const auto& all = world.scenery.rules.all("title");
        auto out = TByteWriter().u8(honours.wornTitle).u8(all.size());
        for (const TThing& title : all)
            out.u8(title.id)
                .text(title.name)
                .text(title.content)
                .u8(title.has("permanent"))
                .u8(honours.titles.contains(title.id));
        return out;
    }

    // Deaths and kills

    /// Who has played for a while has a past. Newt has none.
    TFights& fightsOf(TPlayer& player)
    {
        struct TRecord {
            std::optional<TFights> fights;
        };
        auto& fights = player.record<TRecord>().fights;
        if (!fights)
            fights = inventPast(player);
        return *fights;
    }

    TFights inventPast(const TPlayer& player) const
    {
        constexpr const char* Killers[] = {"by a goblin", "by a goose", "by the weather", "by a goose, again"};
        constexpr int Hour = 60 * 60;
        const int deaths = player.level < 8 ? 0 : player.name == "Aldric" ? 25 : 3;
        TFights past;
        qint64 date = world.startDate;
        const auto earlier = [&] { return date -= world.between(Hour, 60 * Hour); };
        for (int death = 0; death < deaths; ++death) {
            const int level = std::max(1, player.level - death / 2);
            past.deaths.push_back(
                {earlier(),
                 QString("Killed at level %1 %2.").arg(QString::number(level), Killers[death % std::size(Killers)])});
        }
        if (player.name == "Aldric") {
            past.kills = {{earlier(), "Killed Tova Ashdown at level 41, with Edda Lindqvist.", EKill::Assisted},
                          {earlier(), "Killed Oswin Pell at level 22.", EKill::Justified},
                          {earlier(), "Killed Oswin Pell at level 23.", EKill::Unjustified}};
        }
        return past;
    }

    void noteDeath(const TBlow& blow)
    {
        if (blow.victim.kind != ECreatureKind::Player || blow.victim.health > 0)
            return;
        auto& victim = static_cast<TPlayer&>(blow.victim);
        const QString cause = blow.attacker ? "by " + blow.attacker->called() : QString("by nobody in particular");
        fightsOf(victim).deaths.push_front(
            {world.date(), QString("Killed at level %1 %2.").arg(QString::number(victim.level), cause)});
        if (TPlayer* const killer = blow.attacker ? blow.attacker->commander() : nullptr)
            fightsOf(*killer).kills.push_front(
                {world.date(), QString("Killed %1 at level %2.").arg(victim.name, QString::number(victim.level)),
                 skullOf(victim) == ESkull::None ? EKill::Unjustified : EKill::Justified});
    }

    TWorld& world;
};

}

void addCharacterPages(TWorld& world)
{
    world.add<TCharacterPages>();
}

}
