#include "tutorial/sessiondumphints.h"

#include "appearances/appearanceinstancefactory.h"
#include "shared/colors.h"
#include "tutorial/hintsjson.h"

#include <algorithm>
#include <QJsonArray>
#include <QJsonDocument>
#include <stdexcept>

namespace velmo::tutorial {

namespace {

void require(bool isValid)
{
    if (!isValid)
        throw std::invalid_argument("Invalid sessiondump hints json document");
}

quint32 timestampOf(const QString& text)
{
    bool isNumber = false;
    const quint32 timestamp = text.toUInt(&isNumber);
    if (!isNumber)
        // The text is known by this spelling.
        throw std::invalid_argument("Invalid timeststamp in sessiondump hints json document");
    return timestamp;
}

/// Of several indices with one colour the first.
quint8 colorIndex(qint64 index)
{
    return quint8(shared::outfitColorIndexOf(shared::outfitColorFromIndex(quint8(index))));
}

}

TSessiondumpHints::TSessiondumpHints(const QJsonDocument& document)
{
    const QJsonValue outfits = document["outfit"];
    const QJsonValue actions = document["actions"];
    require(outfits["male"].isObject() && outfits["female"].isObject() && actions.isObject());
    maleOutfit = readOutfit(outfits["male"].toObject());
    femaleOutfit = readOutfit(outfits["female"].toObject());

    const QJsonObject hintsByTime = actions.toObject();
    for (auto moment = hintsByTime.begin(); moment != hintsByTime.end(); ++moment) {
        const quint32 timestamp = timestampOf(moment.key());
        require(moment->isArray());
        const QJsonArray hintsOfMoment = moment->toArray();
        for (const QJsonValue& hint : hintsOfMoment) {
            require(hint.isObject());
            if (auto created = TSessiondumpHintBase::createSessiondumpHintFromJsonObject(hint.toObject(), timestamp))
                addHint(std::move(created));
        }
    }
}

TSessiondumpHints::TOutfit TSessiondumpHints::readOutfit(const QJsonObject& outfit)
{
    const auto member = [&](const char* key) {
        const auto value = integerOf(outfit[QLatin1String(key)]);
        require(value.has_value());
        return *value;
    };
    const qint64 addOns = member("addons");
    return {quint16(member("id")),
            {colorIndex(member("head")), colorIndex(member("torso")), colorIndex(member("legs")),
             colorIndex(member("detail")), (addOns & 1) != 0, (addOns & 2) != 0}};
}

std::shared_ptr<appearances::TOutfitAppearanceInstance>
TSessiondumpHints::createPlayerOutfit(bool isMale, const appearances::TAppearanceInstanceFactory& factory) const
{
    const TOutfit& outfit = isMale ? maleOutfit : femaleOutfit;
    return factory.createOutfitById(outfit.outfitID, appearances::ECreatureLookDirection::South, outfit.configuration,
                                    0);
}

void TSessiondumpHints::addHint(std::shared_ptr<TSessiondumpHintBase> hint)
{
    const auto next = std::ranges::upper_bound(hints, hint->getTimestamp(), {}, &TSessiondumpHintBase::getTimestamp);
    hints.insert(next, std::move(hint));
}

std::shared_ptr<TSessiondumpHintBase> TSessiondumpHints::getFirstUnfinishedHint() const
{
    const auto unfinished = std::ranges::find(hints, false, &TSessiondumpHintBase::isFinished);
    return unfinished == hints.end() ? nullptr : *unfinished;
}

void TSessiondumpHints::finishHintsBefore(qint64 timestamp)
{
    for (const auto& hint : hints) {
        if (hint->getTimestamp() < timestamp)
            hint->setFinished();
    }
}

}
