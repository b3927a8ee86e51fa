#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/characters.h"
#include "world/subjects/coins.h"
#include "world/subjects/honours.h"
#include "world/subjects/purchases.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace localworld {

namespace {

enum class EPhase : quint8 { Registration, Running, Finished };

constexpr int Minute = 60;
/// In seconds. The world begins when a tournament has just ended.
constexpr int PhaseLengths[] = {4 * Minute, 11 * Minute, 5 * Minute};
constexpr int RoundLength = 20 * Minute;

constexpr int TicketPrice = 500;
constexpr int RestrictedTicketPrice = 100;
constexpr int MinimumLevel = 8;
constexpr int SecondsBetweenBoards = 15;
constexpr int SecondsBetweenScores = 60;
constexpr int FreshSeconds = 60;

constexpr const char* WorldName = "Silverfen";
constexpr const char* Regions[] = {"Here", "There"};
constexpr const char* Starts[] = {"Fountain", "Pier"};
constexpr const char* FirstNames[] = {"Alda", "Bram",  "Cilla", "Dorn", "Elke",
                                      "Fenn", "Gerda", "Hask",  "Imma", "Jorun"};
constexpr const char* LastNames[] = {"Ackerby", "Barley", "Coldwell", "Dunnock", "Fernhay", "Gristle"};

struct TPhase {
    EPhase phase = EPhase::Finished;
    /// In seconds since the world began.
    qint64 begin = 0;
    /// When the last registration began.
    qint64 registration = 0;
};

enum class ETopic : quint8 { OwnCharacter, OwnRank, TopTen };
/// What a player's client wants to hear of.
using TTopics = std::set<ETopic>;

/// What an account has to do with the tournament.
struct TTournamentPart {
    enum class ETicket : quint8 { None, Pending, Regular, Restricted };

    explicit TTournamentPart(const TAccount& account) : character(account.mainCharacter()) {}

    QString contender() const { return character + " the Late"; }

    /// Lends the contender name and looks, whoever becomes the main character later.
    QString character;
    ETicket ticket = ETicket::None;
    /// For which the ticket is.
    qint64 round = 0;
    int vouchers = 1;
    int finishedRounds = 3;
    int bestRank = 12;
    /// In seconds since the world began; below 0 for a round that was played before.
    qint64 dateOfBestRank = -40 * 24 * 60 * 60;
    /// What the last tournaments have brought, by the numbers with which it is claimed.
    std::map<int, const TObjectType*> unclaimed = {{1, &TScenery::instance().type("golden chalice")},
                                                   {2, &TScenery::instance().type("wall clock")}};
    std::vector<const TObjectType*> claimed = {&TScenery::instance().type("plate")};
};

struct TRival {
    QString name;
    int vocation = 1;
    qint64 score = 0;
    int rank = 0;
    int previousRank = 0;
    qint64 changedAt = 0;
};

QString tournamentNameOf(const TPlayer& player)
{
    return player.account->record<TTournamentPart>().contender();
}

QByteArray scoresDocument(const TThingTable& rules)
{
    QJsonObject document;
    for (const TThing& line : rules.all("score")) {
        const int points = line.value("points").toInt();
        const QJsonObject entry{{"title", line.name},
                                {"description", line.content},
                                {"score_prefix", points < 0 ? "-" : "+"},
                                {"score", std::abs(points)}};
        // The client sorts the keys as texts.
        const auto key = [](int number) { return QString("%1").arg(number, 2, 10, QChar('0')); };
        const int parent = line.value("below").toInt();
        if (parent == 0) {
            document[key(line.id)] = entry;
            continue;
        }
        QJsonObject above = document[key(parent)].toObject();
        QJsonArray kinds = above["list"].toArray();
        kinds += entry;
        above["list"] = kinds;
        document[key(parent)] = above;
    }
    return QJsonDocument(document).toJson(QJsonDocument::Compact);
}

QByteArray rewardsDocument(const TScenery& scenery)
{
    constexpr int VoucherChance = 5;
    QJsonArray sets;
    for (const TThing& prize : scenery.rules.all("prize")) {
        QJsonObject set{{"level_range_start", prize.id}, {"level_range_end", prize.value("to").toInt()}};
        set["tournament_coins"] = prize.value("tournamentcoins").toInt();
        set["velmo_coins"] = prize.value("coins").toInt();
        set["voucher"] = prize.value("vouchers").toInt();
        const std::vector<TPortion> things = scenery.portions(prize.content);
        const char* const places[] = {"trophy", "rewarditem", "deed"};
        for (size_t i = 0; i < things.size(); ++i)
            set[places[i]] = things[i].type->id;
        sets += set;
    }
    const QJsonObject document{{"reward_set", sets}, {"voucherwinprobability", VoucherChance}};
    return QJsonDocument(document).toJson(QJsonDocument::Compact);
}

/// The tournament for the Brass Bucket: a new one every twenty minutes.
class TTournament {
public:
    explicit TTournament(TWorld& world);

private:
    TPhase phaseNow() const;
    qint64 roundNow() const { return world.now() / 1000 / RoundLength; }
    /// With a ticket that the store has sold meanwhile.
    TTournamentPart& partOf(TPlayer& player) const;
    /// Pays what the tournament has brought for which the player had a ticket, once it is over.
    void settle(TPlayer& player);

    void answerInformation(TPlayer& player);
    QByteArray purchaseData(TPlayer& player);
    void sendPhase(TPlayer& player);
    void sendPlaytime(TPlayer& player);
    void sendRules(TPlayer& player);
    QByteArray ticketChoices(TPlayer& player);
    void sendCharacter(TPlayer& player);
    void buyTicket(TRequest& request);
    /// Puts the contender of a regular ticket on the board, as what the ticket says.
    void enlist(TAccount& account);
    /// Nobody plays the contenders.
    void explainPart(TPlayer& player);
    void claim(TRequest& request);

    void forgetScores();
    void gainPoints();
    void rank();
    void subscribe(TRequest& request);
    void answerLeaderboard(TRequest& request);
    void sendBoard(TPlayer& player, int page, int selected);
    void sendSidebarRows(TPlayer& player);
    void tellScore(TPlayer& player);
    void writeRows(TByteWriter& out, int first, int count) const;
    /// -1 for nobody.
    int indexOf(const QString& name) const;

    TWorld& world;
    EPhase toldPhase = EPhase::Finished;
    std::vector<TRival> rivals;
};

TTournament::TTournament(TWorld& world) : world(world)
{
    constexpr int Rivals = 60, OwnPlace = 11, TopScore = 4200, Step = 63;
    for (int i = 0; i < Rivals; ++i)
        rivals.push_back(
            {QString("%1 %2").arg(FirstNames[i % 10], LastNames[i / 10]), 1 + i % 4, TopScore - qint64(i) * Step});
    rivals[0].name = "Tova Ashdown";
    rivals[OwnPlace].name = "Aldric the Late";
    rank();

    world.on(EFromClient::TournamentInformation, [this](TRequest& request) { answerInformation(request.player); });
    world.on(EFromClient::TournamentTicketAction, "Tournament", [this](TRequest& request) { buyTicket(request); });
    world.on(EFromClient::ClaimTournamentReward, [this](TRequest& request) { claim(request); });
    world.on(EFromClient::TournamentLeaderboard, [this](TRequest& request) { answerLeaderboard(request); });
    world.on(EFromClient::SubscribeToUpdates, [this](TRequest& request) { subscribe(request); });
    world.loggedOut.push_back([](TWorld&, TPlayer& player) { player.record<TTopics>().clear(); });
    world.reports.push_back([this](TWorld&, TPlayer& player) {
        constexpr int TicketVouchers = 40;
        enum ESubject { Purchase, Choices };
        settle(player);
        player.report(purchaseData(player), Purchase);
        player.report(ticketChoices(player), Choices);
        player.report(message(EToClient::ResourceBalance).u8(TicketVouchers).u64(partOf(player).vouchers),
                      TicketVouchers);
    });
    world.entered.push_back([this](TWorld&, TPlayer& player) { sendPlaytime(player); });
    world.every(SecondsBetweenBoards * 1000, [this] {
        const EPhase phase = phaseNow().phase;
        const bool hasChanged = std::exchange(toldPhase, phase) != phase;
        if (hasChanged && phase == EPhase::Registration)
            forgetScores();
        // The other world sells tickets, too.
        for (TAccount& account : this->world.accounts->all)
            enlist(account);
        gainPoints();
        rank();
        for (TPlayer* player : this->world.players()) {
            sendSidebarRows(*player);
            sendPlaytime(*player);
            if (hasChanged)
                sendPhase(*player);
        }
    });
    world.every(SecondsBetweenScores * 1000, [this] {
        for (TPlayer* player : this->world.players())
            tellScore(*player);
    });
}

TTournamentPart& TTournament::partOf(TPlayer& player) const
{
    TTournamentPart& part = player.account->record<TTournamentPart>();
    if (part.ticket == TTournamentPart::ETicket::None && player.account->record<TPurchases>().count(RestrictedTicket)) {
        part.ticket = TTournamentPart::ETicket::Restricted;
        part.round = roundNow();
    }
    return part;
}

void TTournament::settle(TPlayer& player)
{
    TTournamentPart& part = partOf(player);
    if (part.ticket == TTournamentPart::ETicket::None || part.round >= roundNow())
        return;
    part.ticket = TTournamentPart::ETicket::None;
    player.account->record<TPurchases>().pieces.erase(RestrictedTicket);

    // Who isn't on the board shares the last place there.
    const int own = indexOf(tournamentNameOf(player));
    const int rank = own < 0 ? int(rivals.size()) : rivals[own].rank;
    ++part.finishedRounds;
    if (rank < part.bestRank) {
        part.bestRank = rank;
        part.dateOfBestRank = world.now() / 1000;
    }
    noteDeed(player, "finish a tournament");
    const auto& prizes = world.scenery.rules.all("prize");
    const TThing& prize =
        *std::ranges::find_if(prizes, [&](const TThing& prize) { return rank <= prize.value("to").toInt(); });
    const int tournamentCoins = prize.value("tournamentcoins").toInt(), coins = prize.value("coins").toInt();
    winTournamentCoins(world, player, tournamentCoins, "Won in a tournament");
    if (coins > 0)
        moveCoins(world, player, coins, "Won in a tournament");
    part.vouchers += prize.value("vouchers").toInt();
    for (const TPortion& thing : world.scenery.portions(prize.content))
        part.unclaimed[part.unclaimed.empty() ? 1 : part.unclaimed.rbegin()->first + 1] = thing.type;
    player.tell(ETextMode::Event, QString("The tournament is over. As number %1 you have won %2 tournament coins%3.")
                                      .arg(rank)
                                      .arg(tournamentCoins)
                                      .arg(coins > 0 ? QString(" and %1 velmo coins").arg(coins) : QString()));
}

// Information, tickets and rewards

TPhase TTournament::phaseNow() const
{
    const qint64 seconds = world.now() / 1000;
    const qint64 round = seconds / RoundLength * RoundLength;
    const int finished = PhaseLengths[int(EPhase::Finished)];
    const int registration = PhaseLengths[int(EPhase::Registration)];
    if (seconds - round < finished)
        return {EPhase::Finished, round, round - RoundLength + finished};
    if (seconds - round < finished + registration)
        return {EPhase::Registration, round + finished, round + finished};
    return {EPhase::Running, round + finished + registration, round + finished};
}

void TTournament::answerInformation(TPlayer& player)
{
    player.send(purchaseData(player));
    sendPhase(player);
    sendRules(player);
    player.send(ticketChoices(player));
    sendCharacter(player);
}

QByteArray TTournament::purchaseData(TPlayer& player)
{
    enum EPart { Purchase = 0 };
    enum EAction { None, BuyAndConfigure, Configure };
    constexpr bool SellsRestricted = true, HasCharacters = true;

    const TTournamentPart& part = partOf(player);
    const bool isOpen = phaseNow().phase != EPhase::Finished;
    const EAction action = !isOpen ? None : part.ticket == TTournamentPart::ETicket::None ? BuyAndConfigure : Configure;
    auto out = message(EToClient::TournamentInformation).u8(Purchase).u8(part.ticket).u32(TicketPrice);
    out.u8(SellsRestricted).u32(RestrictedTicketPrice).u8(action);
    if (action != None)
        out.u8(HasCharacters).u8(HasCharacters).u16(MinimumLevel);
    return out;
}

void TTournament::sendPhase(TPlayer& player)
{
    enum EPart { Phase = 1 };
    const TPhase now = phaseNow();
    const int length = PhaseLengths[int(now.phase)];
    const qint64 start = now.registration + PhaseLengths[int(EPhase::Registration)];
    auto out = message(EToClient::TournamentInformation).u8(Phase).u32(world.startDate + now.registration);
    out.u32(world.startDate + start).u32(world.startDate + start + PhaseLengths[int(EPhase::Running)]);
    player.send(out.u8(now.phase).u32(length).u32(now.begin + length - world.now() / 1000));
}

/// Who has a ticket may play as long as the tournament lasts, everybody else the whole day.
void TTournament::sendPlaytime(TPlayer& player)
{
    enum ELimit { WholeTournamentOnly = 1, DailyAndWholeTournament };
    constexpr int Day = 24 * 60 * Minute;
    if (!world.hostsTournament)
        return;
    auto out = message(EToClient::PlayerDataTournament);
    if (partOf(player).ticket == TTournamentPart::ETicket::None)
        return player.send(out.u8(DailyAndWholeTournament).u32(Day).u32(Day));
    const TPhase now = phaseNow();
    const qint64 end = now.begin + PhaseLengths[int(EPhase::Running)];
    const qint64 left = now.phase == EPhase::Running ? end - world.now() / 1000 : 0;
    player.send(out.u8(WholeTournamentOnly).u32(quint32(left)));
}

void TTournament::sendRules(TPlayer& player)
{
    enum EPart { Rules = 2 };
    enum EPlaytime { WholeTournamentOnly = 1 };
    constexpr int OptionalPvp = 1, RentPercent = 50, AuctionDays = 1;
    constexpr bool LessPlaytimeInFights = false;
    constexpr int DeathPenalty = 50, Experience = 300, Skills = 200, SpawnRate = 200, Loot = 150;

    // By the name VALOUR, clients know a tournament in which parties share no experience.
    const bool isThirdRound = world.now() / 1000 / RoundLength % 3 == 2;
    auto out = message(EToClient::TournamentInformation).u8(Rules).u8(OptionalPvp).u8(LessPlaytimeInFights);
    out.u8(WholeTournamentOnly).u32(PhaseLengths[int(EPhase::Running)]);
    out.u16(DeathPenalty).u16(Experience).u16(Skills).u16(SpawnRate).u16(Loot).u8(RentPercent).u8(AuctionDays);
    out.string(scoresDocument(world.scenery.rules)).string(rewardsDocument(world.scenery));
    player.send(out.text(isThirdRound ? "VALOUR" : "The Brass Bucket"));
}

QByteArray TTournament::ticketChoices(TPlayer& player)
{
    enum EPart { Choices = 3 };
    const auto& [region, vocation, start] = player.account->record<TTicketChoices>();
    auto out = message(EToClient::TournamentInformation).u8(Choices);
    const auto writeTexts = [&](const auto& texts) {
        out.u8(std::size(texts));
        for (const char* text : texts)
            out.text(text);
    };
    writeTexts(Regions);
    writeTexts(Regions);
    out.u8(4).u8(EVocation::Knight).u8(EVocation::Paladin).u8(EVocation::Sorcerer).u8(EVocation::Druid);
    writeTexts(Starts);
    out.u8(!region.isEmpty());
    if (!region.isEmpty())
        out.text(region).u8(vocation).text(start);
    return out;
}

void TTournament::sendCharacter(TPlayer& player)
{
    enum EPart { Characters = 4 };
    const TTournamentPart& part = partOf(player);

    auto out = message(EToClient::TournamentInformation).u8(Characters);
    out.u8(true).u32(player.id).text(tournamentNameOf(player)).u16(quint16(part.finishedRounds));
    out.u32(quint32(part.bestRank)).u32(quint32(world.startDate + part.dateOfBestRank));
    out.text("The Brass Bucket").u32(60).u32(50).u16(1).u8(part.unclaimed.size());
    for (const auto& [number, type] : part.unclaimed)
        out.u8(number).u16(type->id);
    out.u8(part.claimed.size());
    for (const TObjectType* type : part.claimed)
        out.u16(type->id).u8(1);
    out.raw(characterNamed(world, part.character).outfit.record()).u32(33 * Minute).u32(17);

    constexpr int None = 0;
    const TPlayer& brenna = characterNamed(world, "Brenna");
    out.u8(true).u32(brenna.id).text(RestrictedContender).u16(None).u32(None).u32(None).text("");
    out.u32(None).u32(None).u16(None).u8(None).u8(None).raw(brenna.outfit.record()).u32(None).u32(None);
    player.send(out);
}

void TTournament::buyTicket(TRequest& request)
{
    enum EAction { BuyRegular, RedeemForRegular, RedeemForRestricted, Configure };
    using enum TTournamentPart::ETicket;

    TTournamentPart& part = partOf(request.player);
    const int action = request.in.u8();
    refuseUnless(phaseNow().phase != EPhase::Finished, "There are no tickets now.");
    refuseUnless(action == Configure || part.ticket == None, "You have a ticket already.");
    if (action == BuyRegular)
        pay(world, request.player, TicketPrice);
    if (action == RedeemForRegular || action == RedeemForRestricted) {
        refuseUnless(part.vouchers > 0, "You have no voucher.");
        --part.vouchers;
    }
    if (action != Configure) {
        part.ticket = action == RedeemForRestricted ? Restricted : Regular;
        part.round = roundNow();
        // So the store doesn't sell him a second one.
        request.player.account->record<TPurchases>().pieces[RestrictedTicket] = 1;
    }
    request.player.account->record<TTicketChoices>() = {request.in.text(), request.in.u8(), request.in.text()};
    enlist(*request.player.account);
    rank();
    if (action != Configure)
        explainPart(request.player);
}

void TTournament::enlist(TAccount& account)
{
    const TTournamentPart& part = account.record<TTournamentPart>();
    if (part.ticket != TTournamentPart::ETicket::Regular)
        return;
    if (indexOf(part.contender()) < 0)
        rivals.push_back({part.contender()});
    rivals[indexOf(part.contender())].vocation = account.record<TTicketChoices>().vocation;
}

void TTournament::explainPart(TPlayer& player)
{
    player.tellInDialog(
        "Your Part in the Tournament",
        "Your tournament character plays alone, and is not in your list of characters: you have nothing to do. "
        "The leaderboard shows the scores. When the tournament is over, you get the rewards.");
}

void TTournament::claim(TRequest& request)
{
    TTournamentPart& part = partOf(request.player);
    const auto prize = part.unclaimed.extract(request.in.u8());
    refuseUnless(!prize.empty());
    putInto(world, *request.player.worn(ESlot::StoreInbox), TObject::make(*prize.mapped()));
    part.claimed.push_back(prize.mapped());
    sendCharacter(request.player);
}

// The leaderboard

void TTournament::forgetScores()
{
    for (TRival& rival : rivals)
        rival.score = 0;
}

void TTournament::gainPoints()
{
    constexpr int MostPoints = 180;
    if (phaseNow().phase == EPhase::Running)
        for (TRival& rival : rivals)
            // Not left to the chance of each world: both show the same scores.
            rival.score += qHash(rival.name, uint(world.now())) % (MostPoints + 1);
}

void TTournament::rank()
{
    std::ranges::stable_sort(rivals, std::greater(), &TRival::score);
    for (size_t i = 0; i < rivals.size(); ++i) {
        TRival& rival = rivals[i];
        const int rank = int(i) + 1;
        if (rival.rank == rank)
            continue;
        rival.previousRank = rival.rank == 0 ? rank : rival.rank;
        rival.rank = rank;
        rival.changedAt = world.now();
    }
}

int TTournament::indexOf(const QString& name) const
{
    const auto found = std::ranges::find_if(
        rivals, [&](const TRival& rival) { return rival.name.compare(name, Qt::CaseInsensitive) == 0; });
    return found == rivals.end() ? -1 : int(found - rivals.begin());
}

void TTournament::writeRows(TByteWriter& out, int first, int count) const
{
    enum EMovement { None, Up, Down };
    out.u8(count);
    for (int i = first; i < first + count; ++i) {
        const TRival& rival = rivals[i];
        const EMovement movement = rival.rank < rival.previousRank ? Up : rival.rank > rival.previousRank ? Down : None;
        const bool isFresh = world.now() - rival.changedAt < FreshSeconds * 1000;
        out.u32(rival.rank).u32(rival.previousRank).text(rival.name).u8(rival.vocation).u64(rival.score);
        out.u8(movement).u8(isFresh).u8(i % 3 != 1);
    }
}

void TTournament::answerLeaderboard(TRequest& request)
{
    enum ERequest { PageOfWorld, PageOfCharacter, OwnPage };
    enum EAnswer { Page = 0, NotFound = 2 };

    const int kind = request.in.u8();
    if (kind == PageOfWorld) {
        request.in.text();
        const int page = request.in.u16();
        return sendBoard(request.player, page, -1);
    }
    const int index = indexOf(kind == PageOfCharacter ? request.in.text() : tournamentNameOf(request.player));
    if (index < 0)
        request.player.send(message(EToClient::TournamentLeaderboard).u8(Page).u8(NotFound));
    else
        sendBoard(request.player, 0, index);
}

/// A selected row chooses its page.
void TTournament::sendBoard(TPlayer& player, int page, int selected)
{
    enum { Page = 0, NoError = 0, RowsOfPage = 20 };

    const int count = int(rivals.size());
    const int pages = (count + RowsOfPage - 1) / RowsOfPage;
    page = selected >= 0 ? selected / RowsOfPage + 1 : std::clamp(page, 1, pages);
    const int first = (page - 1) * RowsOfPage;
    auto out = message(EToClient::TournamentLeaderboard).u8(Page).u8(NoError).u8(1);
    out.text(WorldName).text("Regular, Optional PvP").text(WorldName).u16(SecondsBetweenBoards).u16(page).u16(pages);
    writeRows(out, first, std::min<int>(RowsOfPage, count - first));
    player.send(out.u8(selected >= 0 ? selected - first : -1).string(rewardsDocument(world.scenery)));
}

void TTournament::sendSidebarRows(TPlayer& player)
{
    enum { Sidebar = 1, NoError = 0, Rows = 10 };

    const auto& topics = player.record<TTopics>();
    const bool wantsOwnRank = topics.contains(ETopic::OwnRank);
    if (!wantsOwnRank && !topics.contains(ETopic::TopTen))
        return;
    const int own = std::max(0, indexOf(tournamentNameOf(player)));
    const int first = wantsOwnRank ? std::clamp(own - Rows / 2, 0, int(rivals.size()) - Rows) : 0;
    auto out = message(EToClient::TournamentLeaderboard).u8(Sidebar).u8(NoError);
    writeRows(out, first, Rows);
    player.send(out.u8(own >= first && own < first + Rows ? own - first : -1).text(""));
}

void TTournament::subscribe(TRequest& request)
{
    TPlayer& player = request.player;
    const bool wanted = request.in.u8();
    const auto topic = ETopic(request.in.u8());
    if (wanted)
        player.record<TTopics>().insert(topic);
    else
        player.record<TTopics>().erase(topic);
    if (topic == ETopic::OwnCharacter)
        tellScore(player);
    else
        sendSidebarRows(player);
}

void TTournament::tellScore(TPlayer& player)
{
    const int own = indexOf(tournamentNameOf(player));
    if (own >= 0 && player.record<TTopics>().contains(ETopic::OwnCharacter))
        player.tell(ETextMode::CharacterTracking,
                    QString("%1 has %2 points and is number %3.")
                        .arg(rivals[own].name, velmo::shared::formatNumberWithSeparators(rivals[own].score))
                        .arg(rivals[own].rank));
}

}

void addTournament(TWorld& world)
{
    world.add<TTournament>();
}

}
