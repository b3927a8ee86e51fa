#pragma once

#include "tutorial/sessiondumphint.h"

namespace velmo::tutorial {

/// Asks the player to do one thing: it marks the places that this concerns, and the recording waits until he has done
/// it. What he did before the marks were shown doesn't count.
class TSessiondumpHintCondition : public TSessiondumpHintBase {
public:
    enum class EConditionState { NotStarted, WaitingForGameAction, Fulfilled };

    explicit TSessiondumpHintCondition(std::shared_ptr<input::IGameAction> expectedGameAction);

    // Each of them numbers its markers in the order in which it publishes them.

    /// Empty for a condition that this client doesn't know.
    static std::shared_ptr<TSessiondumpHintCondition> createFromJsonObject(const QJsonObject& hint);
    static std::shared_ptr<TSessiondumpHintCondition> createAutowalkHintFromJsonObject(const QJsonObject& data);
    static std::shared_ptr<TSessiondumpHintCondition> createMoveHintFromJsonObject(const QJsonObject& data);
    /// AttackCreature or StartTalkingToNPC.
    static std::shared_ptr<TSessiondumpHintCondition> createAttackOrGreetHintFromJsonObject(const QJsonObject& data,
                                                                                            int actionType);
    /// Use or OpenInNewWindow.
    static std::shared_ptr<TSessiondumpHintCondition> createUseHintFromJsonObject(const QJsonObject& data,
                                                                                  int actionType);
    static std::shared_ptr<TSessiondumpHintCondition> createTalkHintFromJsonObject(const QJsonObject& data);
    static std::shared_ptr<TSessiondumpHintCondition> createUseWithHintFromJsonObject(const QJsonObject& data);

    TGameActions takeGameActionsToPublish() override;
    /// Something that the player has done, or that was published for another reason.
    void handleGameAction(const input::IGameAction& gameAction);

    const input::IGameAction& getExpectedGameAction() const { return *expectedGameAction; }
    const TGameActions& getGameActionsToPublish() const { return gameActionsToPublish; }
    void addGameActionToPublish(std::shared_ptr<input::IGameAction> gameAction);

private:
    const std::shared_ptr<input::IGameAction> expectedGameAction;
    /// Markers, texts and the mouse's trail.
    TGameActions gameActionsToPublish;
    EConditionState state = EConditionState::NotStarted;
};

/// Whether the player did what was expected. On the map, using and opening only match with the place in the field's
/// stack.
bool gameActionsMatch(const input::IGameAction& expected, const input::IGameAction& received);

}
