#include "web/loginservice.h"

#include <QDateTime>
#include <QUuid>

namespace localworld {

namespace {

enum EErrorCode { WrongCredentials = 3, TokenMissing = 6, EMailCodeMissing = 8, TooManyCodeRequests = 9 };

constexpr int MostCodeRequests = 3;

QJsonObject refusal(EErrorCode code, const char* message)
{
    return {{"errorCode", code}, {"errorMessage", message}};
}

QJsonArray duePayments(const TAccount& account)
{
    constexpr int Coins = 1500;
    if (account.unpaidCharacter.isEmpty())
        return {};
    static const qint64 DueTime = QDateTime::currentDateTime().addDays(7).toSecsSinceEpoch();
    return {QJsonObject{{"name", account.unpaidCharacter}, {"dueamount", Coins}, {"duetimestamp", DueTime}}};
}

}

QJsonObject TLoginService::answer(const QJsonObject& request)
{
    const QString email = request["email"].toString().toLower();
    const auto account = std::ranges::find(accounts->all, email, &TAccount::email);
    // Other players have an account, but no email address.
    if (email.isEmpty() || account == accounts->all.end() || account->password != request["password"].toString())
        return refusal(WrongCredentials, "The email address or the password is wrong. Please try again.");
    return request["type"] == "emailcoderequest" ? sendEMailCode(*account) : logIn(*account, request);
}

QJsonObject TLoginService::logIn(const TAccount& account, const QJsonObject& request)
{
    using enum TAccount::ESecondFactor;
    if (account.secondFactor == Token && request["token"] != account.code)
        return refusal(TokenMissing, "This account needs its two-factor token.");
    if (account.secondFactor == EMailCode && request["emailcode"] != account.code) {
        QJsonObject answer = refusal(EMailCodeMissing, "This account needs the code from the email.");
        answer["showresendbutton"] = codeRequests[account.email] < MostCodeRequests;
        return answer;
    }

    codeRequests.erase(account.email);
    return {{"session", openSession(account)},
            {"charactertradepayments", duePayments(account)},
            {"playdata", QJsonObject{{"characters", characterEntries(account)}, {"worlds", worldEntries()}}}};
}

QJsonObject TLoginService::sendEMailCode(const TAccount& account)
{
    if (++codeRequests[account.email] > MostCodeRequests)
        return refusal(TooManyCodeRequests, "Too many codes were asked for.");
    return {{"emailcoderequestsuccessful", account.secondFactor == TAccount::ESecondFactor::EMailCode}};
}

QJsonObject TLoginService::openSession(const TAccount& account)
{
    const bool isFirstLogin =
        std::ranges::find(sessions, account.email, &decltype(sessions)::value_type::second) == sessions.end();
    const QString key = QUuid::createUuid().toString(QUuid::Id128);
    sessions[key] = account.email;
    return {{"sessionkey", key},
            {"status", "active"},
            {"ispremium", account.isPremium()},
            {"premiumuntil", account.premiumUntil.value_or(0)},
            {"isreturner", account.wasAwayForLong},
            {"returnernotification", account.wasAwayForLong && isFirstLogin},
            {"tournamentcyclephase", -1}};
}

QJsonArray TLoginService::characterEntries(const TAccount& account) const
{
    QJsonArray entries;
    for (const TAccount::TCharacter& character : account.characters) {
        QJsonObject entry = describeCharacter ? describeCharacter(character) : QJsonObject();
        entry["name"] = character.name;
        entry["worldid"] = int(std::ranges::find(worlds, character.world, &TWorldAddress::name) - worlds.begin());
        entry["ismaincharacter"] = entries.isEmpty();
        if (character.isNewcomer)
            entry["tutorial"] = true;
        entries += entry;
    }
    return entries;
}

QJsonArray TLoginService::worldEntries() const
{
    QJsonArray entries;
    for (const TWorldAddress& world : worlds)
        entries += QJsonObject{{"id", entries.size()},
                               {"name", world.name},
                               {"externaladdressprotected", "127.0.0.1"},
                               {"externaladdressunprotected", "127.0.0.1"},
                               {"externalportprotected", world.protectedPort},
                               {"externalportunprotected", world.unprotectedPort},
                               {"location", "EUR"},
                               {"previewstate", 0},
                               {"pvptype", int(world.hasOptionalPvp)}};
    return entries;
}

TAccount* TLoginService::accountOf(const QString& sessionKey) const
{
    const auto session = sessions.find(sessionKey);
    if (session == sessions.end())
        return nullptr;
    const auto account = std::ranges::find(accounts->all, session->second, &TAccount::email);
    return account == accounts->all.end() ? nullptr : &*account;
}

const TAccount* TLoginService::accountThatMayPlay(const QString& sessionKey, const QString& characterName,
                                                  const QString& worldName) const
{
    const TAccount* const account = accountOf(sessionKey);
    const bool hasCharacter = account && std::ranges::any_of(account->characters, [&](const auto& character) {
                                  return character.name == characterName && character.world == worldName;
                              });
    return hasCharacter ? account : nullptr;
}

void TLoginService::noteTutorialProgress(const QJsonObject& report)
{
    TAccount* const account = accountOf(report["clientsessionid"].toString());
    if (!account || report["progress"] != "TutorialEnd")
        return;
    for (TAccount::TCharacter& character : account->characters) {
        if (character.name == report["charactername"].toString())
            character.isNewcomer = false;
    }
}

}
