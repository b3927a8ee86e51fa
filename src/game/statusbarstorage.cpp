#include "game/statusbarstorage.h"

#include "config/jsonfields.h"

#include <utility>

namespace velmo::game {

namespace {

using EPosition = TStatusbarStorage::EPosition;
using EStyle = TStatusbarStorage::EStyle;

constexpr config::TNumberName PositionNames[] = {
    {int(EPosition::Off), "off"},   {int(EPosition::Top), "top"},     {int(EPosition::Bottom), "bottom"},
    {int(EPosition::Left), "left"}, {int(EPosition::Right), "right"},
};

constexpr config::TNumberName StyleNames[] = {
    {int(EStyle::Default), "default"},
    {int(EStyle::Compact), "compact"},
    {int(EStyle::Large), "large"},
    {int(EStyle::Parallel), "parallel"},
};

constexpr std::pair<ESkillType, const char*> SkillKeys[] = {
    {ESkillType::Experience, "showExperience"},     {ESkillType::MagicLevel, "showMagicLevel"},
    {ESkillType::AxeFighting, "showAxeFighting"},   {ESkillType::ClubFighting, "showClubFighting"},
    {ESkillType::FistFighting, "showFistFighting"}, {ESkillType::SwordFighting, "showSwordFighting"},
    {ESkillType::Shielding, "showShielding"},       {ESkillType::DistanceFighting, "showDistanceFighting"},
    {ESkillType::Fishing, "showFishing"},
};

}

QJsonObject TStatusbarStorage::toJson() const
{
    QJsonObject object{{"position", config::nameOfNumber(PositionNames, int(position))},
                       {"style", config::nameOfNumber(StyleNames, int(style))}};
    for (const auto& [skill, key] : SkillKeys)
        object[key] = isShown(skill);
    return object;
}

void TStatusbarStorage::fromJson(const QJsonObject& object)
{
    if (const QJsonValue name = object["position"]; name.isString())
        setPosition(EPosition(config::numberOfName(PositionNames, name, int(EPosition::Off))));
    if (const QJsonValue name = object["style"]; name.isString())
        setStyle(EStyle(config::numberOfName(StyleNames, name, int(EStyle::Default))));
    for (const auto& [skill, key] : SkillKeys) {
        if (const QJsonValue shown = object[key]; shown.isBool())
            setShown(skill, shown.toBool());
    }
}

void TStatusbarStorage::setPosition(EPosition newPosition)
{
    position = newPosition;
    emit configurationChangedFromUserInput();
}

void TStatusbarStorage::setStyle(EStyle newStyle)
{
    style = newStyle;
    emit configurationChangedFromUserInput();
}

void TStatusbarStorage::setShown(ESkillType skill, bool shown)
{
    if (shown)
        shownSkills.insert(skill);
    else
        shownSkills.erase(skill);
    emit configurationChangedFromUserInput();
}

}
