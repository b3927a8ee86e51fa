#include "gamewindow/login/authenticationjsondocumenthelper.h"

#include "authentication/gameserverloginrequestdata.h"
#include "shared/colors.h"
#include "shared/files/jsonvalidators.h"
#include "shared/text/texts.h"

#include <QJsonDocument>

namespace velmo::authentication {

namespace {

constexpr char DailyPlaytimeKey[] = "remainingdailytournamentplaytime";
constexpr char EntirePlaytimeKey[] = "remainingentiretournamentplaytime";

bool containsAll(const QJsonObject& object, std::initializer_list<const char*> keys)
{
    return std::ranges::all_of(keys, [&](const char* key) { return object.contains(key); });
}

int readNumber(const QJsonObject& object, const char* key)
{
    return shared::jsonIntOrDefault(object, key, 0, INT_MAX, 0);
}

quint32 readUnsigned(const QJsonValue& value)
{
    return quint32(value.toVariant().toULongLong());
}

appearances::TOutfitConfiguration readOutfit(const QJsonObject& character)
{
    const auto color = [&](const char* key) {
        return quint8(shared::outfitColorIndexOf(shared::outfitColorFromIndex(quint8(readNumber(character, key)))));
    };
    const int addOns = readNumber(character, "addonsflags");
    return {.headColor = color("headcolor"),
            .torsoColor = color("torsocolor"),
            .legsColor = color("legscolor"),
            .detailColor = color("detailcolor"),
            .firstAddOn = (addOns & 1) != 0,
            .secondAddOn = (addOns & 2) != 0};
}

ETournamentPlaytimeType readPlaytimeType(const QJsonObject& character)
{
    using enum ETournamentPlaytimeType;
    if (!character.contains(EntirePlaytimeKey))
        return DailyOnly;
    return character.contains(DailyPlaytimeKey) ? DailyAndEntire : EntireOnly;
}

ETournamentServerType readServerType(const QJsonObject& world)
{
    using enum ETournamentServerType;
    if (!world["istournamentworld"].toBool())
        return TournamentServerTypeNoTournamentWorld;
    return world["restrictedstore"].toBool() ? TournamentServerTypeRestrictedStore : TournamentServerTypeRegular;
}

EWorldLocation locationNamed(const QString& name)
{
    using enum EWorldLocation;
    static const QHash<QString, EWorldLocation> Locations{
        {"EUR", Europe}, {"USA", NorthAmerica}, {"BRA", SouthAmerica}};
    return Locations.value(name, Unknown);
}

EAccountStatus statusNamed(const QString& name)
{
    using enum EAccountStatus;
    return name == "frozen" ? Frozen : name == "suspended" ? Suspended : Normal;
}

}

QJsonDocument TAuthenticationJsonDocumentHelper::buildLoginDocument(const TLoginCredentials& credentials)
{
    QJsonObject request{{"type", "login"},
                        {"email", credentials.email},
                        {"password", credentials.password},
                        {"stayloggedin", credentials.stayLoggedIn}};
    if (!credentials.token.isEmpty())
        request["token"] = credentials.token;
    if (!credentials.emailCode.isEmpty())
        request["emailcode"] = credentials.emailCode;
    return QJsonDocument(request);
}

QJsonDocument TAuthenticationJsonDocumentHelper::buildEMailCodeRequestDocument(const QString& email,
                                                                               const QString& password)
{
    return QJsonDocument(QJsonObject{{"type", "emailcoderequest"}, {"email", email}, {"password", password}});
}

bool TAuthenticationJsonDocumentHelper::isLogin(const QJsonObject& root)
{
    const QJsonValue playdata = root["playdata"];
    return root["session"]["sessionkey"].isString() && playdata["characters"].isArray() && playdata["worlds"].isArray();
}

std::optional<TPlaydataCharacter> TAuthenticationJsonDocumentHelper::readCharacter(const QJsonObject& character)
{
    if (!containsAll(character, {"name", "worldid"}))
        return std::nullopt;

    constexpr int NoReward = int(EDailyRewardState::DailyRewardStateNotAvailable);
    return TPlaydataCharacter{
        .name = shared::shownName(character["name"].toString()),
        .worldId = readNumber(character, "worldid"),
        .level = readNumber(character, "level"),
        .vocation = shared::shownName(character["vocation"].toString()),
        .isMale = character["ismale"].toBool(),
        .isHidden = character["ishidden"].toBool(),
        .isMainCharacter = character["ismaincharacter"].toBool(),
        .isTutorial = character["tutorial"].toBool(),
        .dailyRewardState =
            EDailyRewardState(shared::jsonIntOrDefault(character, "dailyrewardstate", 0, NoReward, NoReward)),
        .outfitId = quint16(readNumber(character, "outfitid")),
        .outfit = readOutfit(character),
        .isTournamentParticipant = character["istournamentparticipant"].toBool(),
        .remainingDailyPlaytime = readNumber(character, DailyPlaytimeKey),
        .remainingEntirePlaytime = readNumber(character, EntirePlaytimeKey),
        .playtimeType = readPlaytimeType(character),
    };
}

std::optional<TPlaydataWorld> TAuthenticationJsonDocumentHelper::readWorld(const QJsonObject& world)
{
    if (!containsAll(world,
                     {"id", "name", "externaladdressunprotected", "externaladdressprotected", "externalportunprotected",
                      "externalportprotected", "location", "previewstate", "pvptype"}))
        return std::nullopt;

    return TPlaydataWorld{
        .id = world["id"].toInt(),
        .name = shared::shownName(world["name"].toString()),
        .unprotectedAddress = world["externaladdressunprotected"].toString(),
        .protectedAddress = world["externaladdressprotected"].toString(),
        .unprotectedPort = world["externalportunprotected"].toInt(),
        .protectedPort = world["externalportprotected"].toInt(),
        .location = locationNamed(world["location"].toString()),
        .previewState = world["previewstate"].toInt(),
        .pvpType = world["pvptype"].toInt(),
        .tournamentServerType = readServerType(world),
    };
}

void TAuthenticationJsonDocumentHelper::readPlaydata(const QJsonObject& root, TCharacterList& characters,
                                                     TWorldList& worlds)
{
    const QJsonValue playdata = root["playdata"];
    if (!playdata["characters"].isArray() || !playdata["worlds"].isArray())
        return;

    for (const QJsonValue entry : playdata["characters"].toArray())
        if (const auto character = readCharacter(entry.toObject()))
            characters.push_back(*character);
    for (const QJsonValue entry : playdata["worlds"].toArray())
        if (const auto world = readWorld(entry.toObject()))
            worlds[world->id] = *world;
}

TPlaySessionData TAuthenticationJsonDocumentHelper::readSession(const QJsonObject& root)
{
    const QJsonValue session = root["session"];
    if (!session.isObject())
        return {};

    return {.sessionKey = session["sessionkey"].toString(),
            .isPremium = session["ispremium"].toBool(),
            .isReturner = session["isreturner"].toBool(),
            .showRewardNews = session["showrewardnews"].toBool(),
            .fpsTracking = session["fpstracking"].toBool(),
            .optionTracking = session["optiontracking"].toBool(),
            .premiumUntil = session["premiumuntil"].toInt(),
            .status = statusNamed(session["status"].toString()),
            .ticketPurchaseState = ETournamentTicketPurchaseState(session["tournamentticketpurchasestate"].toInt()),
            .tournamentCyclePhase = ETournamentPhase(session["tournamentcyclephase"].toInt())};
}

std::optional<TSurveyInvitationData> TAuthenticationJsonDocumentHelper::readSurvey(const QJsonObject& root)
{
    const QJsonValue survey = root["survey"];
    if (!survey.isObject())
        return std::nullopt;
    return TSurveyInvitationData{readUnsigned(survey["id"]),
                                 shared::shownDescription(survey["invitationtext"].toString()),
                                 survey["invitationtoken"].toString(), readUnsigned(survey["endtimestamp"])};
}

bool TAuthenticationJsonDocumentHelper::readReturnerNotification(const QJsonObject& root)
{
    return root["session"]["returnernotification"].toBool();
}

bool TAuthenticationJsonDocumentHelper::readShowResendButton(const QJsonObject& root)
{
    return root["showresendbutton"].toBool();
}

std::vector<trade::TDuePaymentInformation>
TAuthenticationJsonDocumentHelper::readCharacterTradePayments(const QJsonObject& root)
{
    std::vector<trade::TDuePaymentInformation> payments;
    for (const QJsonValue payment : root["charactertradepayments"].toArray())
        payments.push_back({shared::shownName(payment["name"].toString()), payment["dueamount"].toInt(),
                            readUnsigned(payment["duetimestamp"])});
    return payments;
}

std::optional<bool> TAuthenticationJsonDocumentHelper::readEMailCodeRequestSuccessful(const QJsonObject& root)
{
    const QJsonValue outcome = root["emailcoderequestsuccessful"];
    return outcome.isUndefined() ? std::nullopt : std::optional(outcome.toBool());
}

}
