#include "exivaoptions/exivaoptionshandlers.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

namespace velmo::exivaoptions {

using namespace input;
using namespace protobuf::protocol;

namespace {

using TWireNames = google::protobuf::RepeatedPtrField<std::string>;

TNames readNames(const TWireNames& field)
{
    TNames names;
    for (const std::string& name : field)
        names.insert(QString::fromStdString(name));
    return names;
}

void writeNames(const TNames& names, TWireNames* field)
{
    for (const QString& name : names)
        field->Add(name.toStdString());
}

TWhitelistChanges changesBetween(const TNames& current, const TNames& wanted)
{
    TWhitelistChanges changes;
    std::ranges::set_difference(wanted, current, std::inserter(changes.additions, changes.additions.end()));
    std::ranges::set_difference(current, wanted, std::inserter(changes.removals, changes.removals.end()));
    return changes;
}

TExivaOptionsUpdate changesBetween(const TExivaOptionsStorage& current, const payload::TExivaOptions& wanted)
{
    return {wanted.allowEveryone,
            {wanted.allowGuild, wanted.allowParty, wanted.allowVIPs, wanted.allowCharacterWhitelist,
             wanted.allowGuildWhitelist},
            changesBetween(current.getCharacterWhitelist(), wanted.characterWhitelist),
            changesBetween(current.getGuildWhitelist(), wanted.guildWhitelist)};
}

}

void TExivaOptionsProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TExivaOptionsProtocolMessageHandler::handleExivaSuppressedMessage,
            &TExivaOptionsProtocolMessageHandler::handleUpdateExivaOptionsMessage);
}

void TExivaOptionsProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TExivaOptionsProtocolMessageHandler::sendSetExivaOptions);
}

void TExivaOptionsProtocolMessageHandler::setExivaOptions(const TExivaOptionsUpdate& update)
{
    GameclientMessageUpdateExivaOptions message;
    ExivaOptionsUpdate& options = *message.mutable_options();
    options.set_first_flag(update.allowEveryone);
    options.set_second_flag(update.groups.guild);
    options.set_third_flag(update.groups.party);
    options.set_fourth_flag(update.groups.vips);
    options.set_fifth_flag(update.groups.characterWhitelist);
    options.set_sixth_flag(update.groups.guildWhitelist);
    writeNames(update.characters.additions, options.mutable_first_names());
    writeNames(update.characters.removals, options.mutable_second_names());
    writeNames(update.guilds.additions, options.mutable_third_names());
    writeNames(update.guilds.removals, options.mutable_fourth_names());
    emit sendSetExivaOptions(message);
}

void TExivaOptionsProtocolMessageHandler::handleUpdateExivaOptionsMessage(
    const GameserverMessageUpdateExivaOptions& message)
{
    const ExivaOptionsUpdate& options = message.options();
    storage->setAllowEveryone(options.first_flag());
    storage->setAllowedGroups({options.second_flag(), options.third_flag(), options.fourth_flag(), options.fifth_flag(),
                               options.sixth_flag()});
    storage->addToCharacterWhitelist(readNames(options.first_names()));
    storage->removeFromCharacterWhitelist(readNames(options.second_names()));
    storage->addToGuildWhitelist(readNames(options.third_names()));
    storage->removeFromGuildWhitelist(readNames(options.fourth_names()));
}

void TExivaOptionsProtocolMessageHandler::handleExivaSuppressedMessage(const GameserverMessageExivaSuppressed&)
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::ExivaSuppressed));
}

void TExivaOptionsGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    using namespace EGameActionType;
    using T = TExivaOptionsGameActionHandler;
    // clang-format off
    act(action, this
        , on(ToggleExivaAllowAll, &T::toggleAllowEveryone)
        , on(UpdateExivaOptions, &T::changeOptions)
        , on(AddVipToExivaWhitelist, [this](const payload::TName& vip) { changeCharacterWhitelist({.additions = {vip.name}}); })
        , on(RemoveVipFromExivaWhitelist, [this](const payload::TName& vip) { changeCharacterWhitelist({.removals = {vip.name}}); })
    );
    // clang-format on
}

void TExivaOptionsGameActionHandler::toggleAllowEveryone()
{
    const bool allow = !storage->getAllowEveryone();
    messageHandler->setExivaOptions({allow, storage->getAllowedGroups()});
    emit publishGameAction(
        makeGameAction<TGameActionSetStatusLine>(allow ? qtTrId("exivaoptions_toggle_allow_everyone_to_true")
                                                       : qtTrId("exivaoptions_toggle_allow_everyone_to_false")));
}

void TExivaOptionsGameActionHandler::changeOptions(const payload::TExivaOptions& wanted)
{
    messageHandler->setExivaOptions(changesBetween(*storage, wanted));
}

void TExivaOptionsGameActionHandler::changeCharacterWhitelist(const TWhitelistChanges& changes)
{
    messageHandler->setExivaOptions({storage->getAllowEveryone(), storage->getAllowedGroups(), changes});
}

}
