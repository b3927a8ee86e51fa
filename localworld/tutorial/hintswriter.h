#pragma once

#include "world/object.h"

#include <QJsonArray>
#include <QJsonObject>

namespace localworld {

struct TCreature;

/// A slot of an open container, counted from the newest object.
struct TWindowSlot {
    int window = 0;
    int slot = 0;
};

/// Writes what a tutorial asks of the player at the moments of its recording. Texts are keys of the client; the second
/// one stands at the second mark.
class THintsWriter {
public:
    struct TTexts {
        const char* anchor = "topRight";
        const char* first = nullptr;
        const char* second = nullptr;
        const char* secondAnchor = "topRight";
    };

    void askToWalk(qint64 time, const TPosition& field, const TTexts& texts);
    void askToAttack(qint64 time, const TCreature& victim, const TTexts& texts);
    void askToSay(qint64 time, const char* word, const TTexts& texts);
    void askToOpen(qint64 time, const QJsonObject& place, const TObjectType& type, const TTexts& texts);
    void askToUse(qint64 time, const QJsonObject& place, const TObjectType& type, const TTexts& texts);
    void askToMove(qint64 time, const QJsonObject& from, const TObjectType& type, int pieces, const QJsonObject& to,
                   const TTexts& texts);
    void askToUseWith(qint64 time, const QJsonObject& place, const TObjectType& type, const QJsonObject& target,
                      const TObjectType& targetType, const TTexts& texts);
    void reportProgress(qint64 time, const char* progress);

    QByteArray document() const;

    static QJsonObject placeOf(const TPosition& field);
    static QJsonObject placeOf(const TPosition& field, int stackPosition);
    static QJsonObject placeOf(const TWindowSlot& slot);

private:
    void ask(qint64 time, const char* condition, QJsonObject data, const TTexts& texts);
    void add(qint64 time, const QJsonObject& hint);

    /// By time.
    QJsonObject actions;
};

}
