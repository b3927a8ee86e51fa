#include "highscores/highscoresprotocolmessagehandler.h"

#include "highscores/highscoresstorage.h"
#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/numbers.h"
#include "shared/text/gametexts.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/highscores.pb.h"

namespace velmo::highscores {

using namespace protobuf::protocol;
using protocol::HighscoreProtectionFilters;
using protocol::HighscoreVocations;

namespace {

THighscoreEntry entryOf(const HighscoreEntry& entry)
{
    return {.rank = shared::withinInt(entry.rank()),
            .character = QString::fromStdString(entry.name()),
            .loyaltyTitle = QString::fromStdString(entry.loyalty_title()),
            .vocation = shared::vocationText(protocol::convertProtobufVocation(entry.vocation()), entry.promoted()),
            .world = QString::fromStdString(entry.world()),
            .level = quint16(entry.level()),
            .isOwnCharacter = entry.is_own_character(),
            .score = qint64(entry.points())};
}

}

void THighscoresProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &THighscoresProtocolMessageHandler::handleHighscoresMessage);
}

void THighscoresProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &THighscoresProtocolMessageHandler::sendHighscoresMessage);
}

void THighscoresProtocolMessageHandler::requestHighscores(const THighscoresRequest& request)
{
    GameclientMessageHighscores message;
    message.set_request_type(request.type);
    message.set_world(request.world.toStdString());
    message.set_vocation(HighscoreVocations.toProtocol(request.vocation));
    message.set_category(quint32(request.category));
    for (const int type : request.worldTypes)
        message.add_world_types(protocol::convertProtobufWorldType(type));
    message.set_world_protection(HighscoreProtectionFilters.toProtocol(request.worldProtection));
    message.set_page(quint32(request.page));
    message.set_page_size(EntriesPerPage);
    emit sendHighscoresMessage(message);
}

void THighscoresProtocolMessageHandler::handleHighscoresMessage(const GameserverMessageHighscores& message)
{
    if (const int error = protocol::HighscoreErrors.toClient(message.result()); error != THighscoresStorage::None)
        return storage->setError(error);

    THighscoresPage page{.selectedWorld = QString::fromStdString(message.selected_world()),
                         .worldProtection = HighscoreProtectionFilters.toClient(message.world_protection()),
                         .selectedVocation = HighscoreVocations.toClient(message.selected_vocation()),
                         .selectedCategory = int(message.selected_category()),
                         .page = int(message.page()),
                         .totalPages = int(message.page_count()),
                         .selectedIndex = message.selected_index(),
                         .showLoyaltyTitle = message.show_loyalty_title(),
                         .valueType = protocol::HighscoreValueTypes.toClient<EHighscoreValue>(message.value_type()),
                         .dataTime = message.data_time()};
    for (const std::string& world : message.worlds())
        page.worlds.push_back(QString::fromStdString(world));
    for (const int type : message.world_types())
        page.worldTypes.push_back(protocol::convertProtobufWorldType(type));
    for (const HighscoreVocationFilterInfo& vocation : message.vocations())
        page.vocations.push_back(
            {HighscoreVocations.toClient(vocation.vocation_id()), QString::fromStdString(vocation.vocation_name())});
    for (const HighscoreCategoryInfo& category : message.categories())
        page.categories.push_back({category.category_id(), QString::fromStdString(category.category_name())});
    for (const HighscoreEntry& entry : message.entries())
        page.entries.push_back(entryOf(entry));
    storage->setPage(std::move(page));
}

}
