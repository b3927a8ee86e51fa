#include "chat/whiteblacklist.h"

#include "config/clientoptions.h"
#include "friends/vipstorage.h"
#include "game/igamesession.h"

namespace velmo::chat {

namespace {

using TList = std::map<QString, TWhiteBlacklistEntry>;

TList toList(const TWhiteBlacklist::TEntries& entries)
{
    TList list;
    for (const TWhiteBlacklistEntry& entry : entries)
        list[entry.name.toLower()] = entry;
    return list;
}

TWhiteBlacklist::TEntries toEntries(const TList& list)
{
    TWhiteBlacklist::TEntries entries;
    for (const auto& [key, entry] : list)
        entries.push_back(entry);
    return entries;
}

void replacePermanentNames(TList& list, const QStringList& names)
{
    std::erase_if(list, [](const auto& entry) { return entry.second.permanently; });
    for (const QString& name : names) {
        if (!name.isEmpty())
            list[name.toLower()] = {name, true};
    }
}

QStringList permanentNames(const TList& list)
{
    QStringList names;
    for (const auto& [key, entry] : list) {
        if (entry.permanently)
            names.append(entry.name);
    }
    return names;
}

}

TWhiteBlacklist::TWhiteBlacklist(std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
    loadFromClientOptions();
    if (this->clientOptions)
        connect(this->clientOptions.get(), &config::TClientOptions::whiteBlacklistOptionsChanged, this,
                &TWhiteBlacklist::loadFromClientOptions);
}

void TWhiteBlacklist::addBlacklistEntry(const QString& name, bool permanently)
{
    blacklist[name.toLower()] = {name, permanently};
    saveToClientOptions();
}

void TWhiteBlacklist::removeBlacklistEntry(const QString& name)
{
    if (blacklist.erase(name.toLower()) > 0)
        saveToClientOptions();
}

TWhiteBlacklist::TEntries TWhiteBlacklist::blacklistEntries() const
{
    return toEntries(blacklist);
}

void TWhiteBlacklist::addWhitelistEntry(const QString& name, bool permanently)
{
    whitelist[name.toLower()] = {name, permanently};
    saveToClientOptions();
}

TWhiteBlacklist::TEntries TWhiteBlacklist::whitelistEntries() const
{
    return toEntries(whitelist);
}

void TWhiteBlacklist::setEntries(const TEntries& allowed, const TEntries& ignored)
{
    whitelist = toList(allowed);
    blacklist = toList(ignored);
    saveToClientOptions();
}

void TWhiteBlacklist::loadFromClientOptions()
{
    if (!clientOptions)
        return;
    replacePermanentNames(blacklist, clientOptions->whiteBlacklistOptions().blacklist);
    replacePermanentNames(whitelist, clientOptions->whiteBlacklistOptions().whitelist);
}

void TWhiteBlacklist::saveToClientOptions() const
{
    if (clientOptions)
        clientOptions->setWhiteBlacklistOptions({permanentNames(blacklist), permanentNames(whitelist)});
}

bool TWhiteBlacklist::isWhitelisted(const QString& name) const
{
    return isWhitelistActive && (whitelist.contains(name.toLower()) || (allowsVips && isVip(name)));
}

bool TWhiteBlacklist::isModeExemptFromFiltering(EChatmessageMode mode)
{
    using enum EChatmessageMode;
    constexpr EChatmessageMode Exempt[] = {
        NpcSpeechBegin, NpcSpeechContinuation, Broadcast, ChannelAnnouncement, PrivateAnnouncementReceived, Sound,
        Sound2};
    return std::ranges::count(Exempt, mode) > 0;
}

bool TWhiteBlacklist::filterIf(bool isUnwanted, const QString& name)
{
    if (!isBlacklistActive || !isUnwanted || isWhitelisted(name))
        return false;
    emit messageFiltered();
    return true;
}

bool TWhiteBlacklist::isVip(const QString& name) const
{
    const auto vips = gameSession ? gameSession->getVipStorage() : nullptr;
    return vips && std::ranges::any_of(vips->getAllVipData(), [&](const creatures::TVipData& vip) {
               return vip.name.toLower() == name.toLower();
           });
}

}
