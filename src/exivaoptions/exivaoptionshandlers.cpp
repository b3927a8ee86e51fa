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

using TMessageHandler = TExivaOptionsProtocolMessageHandler;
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

TExivaOptionsUpdate changesBetween(const TExivaOptions& current, const payload::TExivaOptions& wanted)
{
    return {wanted.allowEveryone,
            {wanted.allowGuild, wanted.allowParty, wanted.allowVIPs, wanted.allowCharacterWhitelist,
             wanted.allowGuildWhitelist},
            changesBetween(current.characterWhitelist, wanted.characterWhitelist),
            changesBetween(current.guildWhitelist, wanted.guildWhitelist)};
}

void change(TNames& names, const TWhitelistChanges& changes)
{
    names.insert(changes.additions.begin(), changes.additions.end());
    std::erase_if(names, [&](const QString& name) { return changes.removals.contains(name); });
}

TExivaOptions updated(TExivaOptions options, const TExivaOptionsUpdate& update)
{
    options.allowEveryone = update.allowEveryone;
    options.groups = update.groups;
    change(options.characterWhitelist, update.characters);
    change(options.guildWhitelist, update.guilds);
    return options;
}

}

void TMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TMessageHandler::handleExivaSuppressedMessage,
            &TMessageHandler::handleUpdateExivaOptionsMessage);
}

void TMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TMessageHandler::sendSetExivaOptions);
}

void TMessageHandler::setExivaOptions(const TExivaOptionsUpdate& update)
{
    storage->choose(updated(storage->getChosenOptions(), update));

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

void TMessageHandler::handleUpdateExivaOptionsMessage(const GameserverMessageUpdateExivaOptions& message)
{
    const ExivaOptionsUpdate& options = message.options();
    const TExivaOptionsUpdate update{options.first_flag(),
                                     {options.second_flag(), options.third_flag(), options.fourth_flag(),
                                      options.fifth_flag(), options.sixth_flag()},
                                     {readNames(options.first_names()), readNames(options.second_names())},
                                     {readNames(options.third_names()), readNames(options.fourth_names())}};
    storage->setAllowEveryone(update.allowEveryone);
    storage->setAllowedGroups(update.groups);
    storage->addToCharacterWhitelist(update.characters.additions);
    storage->removeFromCharacterWhitelist(update.characters.removals);
    storage->addToGuildWhitelist(update.guilds.additions);
    storage->removeFromGuildWhitelist(update.guilds.removals);
    storage->endAnswer();
}

void TMessageHandler::handleExivaSuppressedMessage(const GameserverMessageExivaSuppressed&)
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
        , on(AddVipToExivaWhitelist, &T::allowVip)
        , on(RemoveVipFromExivaWhitelist, &T::forbidVip)
    );
    // clang-format on
}

void TExivaOptionsGameActionHandler::toggleAllowEveryone()
{
    // Who presses it again because nothing has happened yet means the same.
    const bool allow = !storage->getAllowEveryone();
    messageHandler->setExivaOptions({allow, storage->getChosenOptions().groups});
    tell(allow ? qtTrId("exivaoptions_toggle_allow_everyone_to_true")
               : qtTrId("exivaoptions_toggle_allow_everyone_to_false"));
}

void TExivaOptionsGameActionHandler::changeOptions(const payload::TExivaOptions& wanted)
{
    messageHandler->setExivaOptions(changesBetween(storage->getChosenOptions(), wanted));
}

void TExivaOptionsGameActionHandler::allowVip(const payload::TName& vip)
{
    changeCharacterWhitelist({.additions = {vip.name}});
    const TExivaOptions chosen = storage->getChosenOptions();
    if (!chosen.allowEveryone && !chosen.groups.vips && !chosen.groups.characterWhitelist)
        tell(qtTrId("exivaoptions_list_is_off").arg(vip.name));
}

void TExivaOptionsGameActionHandler::forbidVip(const payload::TName& vip)
{
    changeCharacterWhitelist({.removals = {vip.name}});
    const TExivaOptions chosen = storage->getChosenOptions();
    if (chosen.allowEveryone)
        tell(qtTrId("exivaoptions_everybody_still_finds").arg(vip.name));
    else if (chosen.groups.vips)
        tell(qtTrId("exivaoptions_vips_still_find").arg(vip.name));
}

void TExivaOptionsGameActionHandler::tell(const QString& text)
{
    emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(text));
}

void TExivaOptionsGameActionHandler::changeCharacterWhitelist(const TWhitelistChanges& changes)
{
    const TExivaOptions chosen = storage->getChosenOptions();
    messageHandler->setExivaOptions({chosen.allowEveryone, chosen.groups, changes});
}

}
