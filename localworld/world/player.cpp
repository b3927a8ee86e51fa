#include "world/player.h"

namespace localworld {

namespace {

struct TVocationRow {
    const char* name;
    int healthPerLevel;
    int manaPerLevel;
};

constexpr TVocationRow Vocations[] = {
    {"None", 6, 6}, {"Knight", 16, 8}, {"Paladin", 12, 14}, {"Sorcerer", 7, 28}, {"Druid", 8, 26},
};

}

void TPlayer::report(const QByteArray& message, quint32 subject)
{
    if (std::exchange(client.lastReports[{EToClient(message.at(0)), subject}], message) != message)
        send(message);
}

void TPlayer::tellInDialog(const QString& title, const QString& text)
{
    constexpr int Dialog = 1, Ok = 0, Buttons = 1, Choices = 0;
    constexpr bool HasPriority = false;
    auto out = message(EToClient::ShowModalDialog).u32(Dialog).text(title).text(text);
    send(out.u8(Buttons).text("Ok").u8(Ok).u8(Choices).u8(Ok).u8(Ok).u8(HasPriority));
}

QString TPlayer::vocationName() const
{
    return (isPromoted() ? "High " : "") + QString(Vocations[size_t(vocation)].name);
}

int TPlayer::freeCapacity() const
{
    int free = capacity();
    for (const auto& [slot, object] : equipment)
        free -= slot == ESlot::StoreInbox ? 0 : object->weight();
    return std::max(0, free);
}

TObjectPointer TPlayer::worn(ESlot slot) const
{
    const auto found = equipment.find(slot);
    return found == equipment.end() ? nullptr : found->second;
}

void TPlayer::wear(ESlot slot, const TObjectPointer& object)
{
    object->wearer = this;
    equipment[slot] = object;
}

TObjects TPlayer::carried() const
{
    TObject body;
    for (const auto& [slot, object] : equipment) {
        if (slot != ESlot::StoreInbox)
            body.content.push_back(object);
    }
    return body.everythingInside();
}

void TPlayer::setLevel(int newLevel)
{
    level = newLevel;
    health = maxHealth = 140 + Vocations[size_t(vocation)].healthPerLevel * level;
    mana = maxMana = 50 + Vocations[size_t(vocation)].manaPerLevel * level;
}

qint64 TPlayer::experienceOfLevel(qint64 level)
{
    return 50 * (((level - 6) * level + 17) * level - 12) / 3;
}

}
