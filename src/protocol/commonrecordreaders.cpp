#include "protocol/coordinates.h"
#include "protocol/protobufservermessagetranslator.h"
#include "shared/storetarget.h"
#include "velmoprotobuf/protocol/common.pb.h"

// Records that stand in several places of the server's messages.
namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

constexpr int PlayerCreature = 0;

void readDetails(TProtobufServerMessageTranslator& in, InspectObjectInformation* information)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        KeyValuePair* detail = information->add_details();
        detail->set_key(in.readString());
        detail->set_value(in.readString());
    }
}

}

void TProtobufServerMessageTranslator::readPosition(Coordinate* position, quint16 x)
{
    toProtobuf(reader->readPosition(x), position);
}

void TProtobufServerMessageTranslator::readObject(AppearanceInstance* object, quint16 typeId)
{
    if (typeId == TypeNotReadYet)
        typeId = readUInt16();
    object->set_type_id(typeId);
    if (isCreatureMarker(typeId))
        readCreature(object->MutableExtension(CreatureData::extension), ECreatureMarker(typeId));
    else
        readObjectDetails(object);
}

void TProtobufServerMessageTranslator::readObjectIdentifier(ObjectIdentifier* identifier)
{
    identifier->set_type_id(readUInt16());
    identifier->set_data(readUInt8());
}

void TProtobufServerMessageTranslator::readObjectDetails(AppearanceInstance* object)
{
    switch (objectDetails[quint16(object->type_id())]) {
    case EObjectDetails::None:
        break;
    case EObjectDetails::Count:
        object->MutableExtension(CumulativeObject::extension)->set_count(readUInt8());
        break;
    case EObjectDetails::Liquid:
        object->MutableExtension(LiquidObject::extension)->set_liquid_type(readUInt8());
        break;
    case EObjectDetails::Container:
        ContainerObject* container = object->MutableExtension(ContainerObject::extension);
        if (readBool()) {
            container->set_with_category_mask(true);
            container->set_category_mask(readUInt32());
        }
        if (readBool()) {
            container->set_with_container_value(true);
            container->set_container_value(readUInt32());
        }
        break;
    }
}

void TProtobufServerMessageTranslator::readCreatureId(CreatureData* creature)
{
    const quint32 id = readUInt32();
    creature->set_creature_id(id);
    creature->set_known_creature_id(id);
}

void TProtobufServerMessageTranslator::readCreatureIcons(CreatureData* creature)
{
    enum { FirstKind = 0, SecondKind = 1 };

    creature->set_has_other_icons(true);
    for (int count = readUInt8(); count > 0; --count) {
        CreatureOtherIcons* icon = creature->add_other_icons();
        const quint8 value = readUInt8();
        const quint8 kind = readUInt8();
        if (kind == FirstKind)
            icon->set_first_kind_icon(value);
        else if (kind == SecondKind)
            icon->set_second_kind_icon(value);
        icon->set_icon_count(readUInt16());
    }
}

void TProtobufServerMessageTranslator::readCreature(CreatureData* creature, ECreatureMarker marker)
{
    const bool isNew = marker == NewCreature;
    const auto readType = [&] {
        creature->set_creature_type(readUInt8());
        if (creature->creature_type() == SummonedCreature)
            creature->set_summoner_id(readUInt32());
    };

    if (isNew) {
        // The creature that the client shall forget for this one.
        if (const quint32 forgottenId = readUInt32())
            creature->set_known_creature_id(forgottenId);
        creature->set_creature_id(readUInt32());
        readType();
        creature->set_name(readString());
    } else {
        readCreatureId(creature);
    }

    if (marker == TurnedCreature) {
        creature->set_direction(readUInt8());
        creature->set_unpassable(readBool());
        return;
    }

    creature->set_health_percent(readUInt8());
    creature->set_direction(readUInt8());
    readOutfit(creature->mutable_outfit());
    readMountOutfit(creature->mutable_mount_outfit());
    creature->set_light_intensity(readUInt8());
    creature->set_light_color(readUInt8());
    creature->set_speed(readUInt16());
    readCreatureIcons(creature);
    creature->set_skull(readUInt8());
    creature->set_party_flag(readUInt8());
    if (isNew)
        creature->set_guild_flag(readUInt8());
    readType();
    if (creature->creature_type() == PlayerCreature)
        creature->set_vocation(readUInt8() % FirstPromotedVocation);
    creature->set_creature_category(readUInt8());
    creature->set_mark_color(readUInt8());
    creature->set_inspection_state(readUInt8());
    creature->set_unpassable(readBool());
}

bool TProtobufServerMessageTranslator::readOutfitColors(OutfitColor* colors)
{
    colors->set_head(readUInt8());
    colors->set_torso(readUInt8());
    colors->set_legs(readUInt8());
    colors->set_detail(readUInt8());
    return (colors->head() | colors->torso() | colors->legs() | colors->detail()) != 0;
}

void TProtobufServerMessageTranslator::readOutfit(Outfit* outfit)
{
    if (const quint16 lookType = readUInt16()) {
        outfit->set_look_type(lookType);
        if (!readOutfitColors(outfit->mutable_colors()))
            outfit->clear_colors();
        if (const quint8 addons = readUInt8())
            outfit->set_addons(addons);
    } else if (const quint16 objectLookType = readUInt16()) {
        outfit->set_object_look_type(objectLookType);
    } else {
        outfit->set_look_type(0);
    }
}

void TProtobufServerMessageTranslator::readMountOutfit(Outfit* outfit)
{
    const quint16 lookType = readUInt16();
    if (lookType == 0)
        return;
    outfit->set_look_type(lookType);
    if (!readOutfitColors(outfit->mutable_colors()))
        outfit->clear_colors();
}

void TProtobufServerMessageTranslator::readNameAndOutfit(NameAndOutfit* creature)
{
    creature->set_name(readString());
    readOutfit(creature->mutable_outfit());
}

void TProtobufServerMessageTranslator::readAvailableOutfit(AvailableOutfitData* outfit, bool withAddons)
{
    constexpr int FromStore = 1;

    outfit->set_look_type(readUInt16());
    outfit->set_name(readString());
    if (withAddons)
        outfit->set_addons(readUInt8());
    outfit->set_availability(readUInt8());
    if (outfit->availability() == FromStore)
        outfit->set_store_offer_id(readUInt32());
}

void TProtobufServerMessageTranslator::readSkillInfo(SkillInfo* skill)
{
    skill->set_value(readUInt16());
    skill->set_base_value(readUInt16());
    skill->set_second_base_value(readUInt16());
    skill->set_progress_percent(float(readUInt16()) / 100);
}

void TProtobufServerMessageTranslator::readSimpleSkillInfo(SkillInfo* skill)
{
    skill->set_value(readUInt16());
    skill->set_base_value(readUInt16());
    skill->set_second_base_value(skill->base_value());
    skill->set_progress_percent(0);
}

void TProtobufServerMessageTranslator::readInspectedObject(InspectObjectInformation* information)
{
    information->set_name(readString());
    readObject(information->mutable_object());
    for (int count = readUInt8(); count > 0; --count)
        information->add_imbuement_slots(readUInt16());
    readDetails(*this, information);
}

void TProtobufServerMessageTranslator::readInspectedCharacter(InspectObjectInformation* information)
{
    information->set_name(readString());
    readOutfit(information->mutable_outfit());
    readDetails(*this, information);
}

void TProtobufServerMessageTranslator::readStoreOpenParameters(StoreOpenParameters* parameters)
{
    parameters->set_action(readUInt8());
    switch (shared::EStoreTarget(parameters->action())) {
        using enum shared::EStoreTarget;
    case HomePage:
        break;
    case CategoryType:
        parameters->set_action_value(readUInt8());
        break;
    case CategoryAndFilter: {
        StoreCategoryAndFilter* category = parameters->mutable_category_and_filter();
        category->set_category(readString());
        category->set_filter(readString());
        break;
    }
    case OfferType:
        parameters->set_action_small_value(readUInt8());
        break;
    case Offer:
        parameters->set_action_number(readUInt32());
        break;
    case Search:
        parameters->set_action_text(readString());
        break;
    }
    parameters->set_first_option(readUInt8());
    parameters->set_second_option(readUInt8());
}

void TProtobufServerMessageTranslator::readStoreVisualisation(StoreVisualisation* visualisation)
{
    enum { Image = 0, Mount = 1, Outfit = 2, Object = 3, BothGenders = 4 };

    visualisation->set_kind(readUInt8());
    switch (visualisation->kind()) {
    case Image:
        visualisation->set_image_name(readString());
        break;
    case Mount:
        visualisation->set_mount_type_id(readUInt16());
        break;
    case Outfit:
        visualisation->mutable_outfit()->set_look_type(readUInt16());
        readOutfitColors(visualisation->mutable_outfit()->mutable_colors());
        break;
    case Object:
        visualisation->set_object_type_id(readUInt16());
        break;
    case BothGenders: {
        BothGenderOutfits* outfits = visualisation->mutable_both_gender_outfits();
        outfits->set_variant(readUInt8());
        outfits->set_male_look_type(readUInt16());
        outfits->set_female_look_type(readUInt16());
        readOutfitColors(outfits->mutable_colors());
        break;
    }
    }
}

}
