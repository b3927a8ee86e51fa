#pragma once

#include <algorithm>
#include <chrono>
#include <functional>
#include <optional>
#include <QDeadlineTimer>
#include <QTimer>
#include <variant>
#include <vector>

namespace velmo::shared {

/// What the game server hasn't answered by then is no longer expected.
inline constexpr std::chrono::seconds LongestWaitForAnswer(10);
/// The same where a refusal has no answer at all.
inline constexpr std::chrono::seconds LongestWaitForEcho(3);

/// What the player has asked for and the server hasn't answered yet. A message brings data; only the player moves the
/// player. So the owner tells of each of his acts in a view, and asks what an answer may do besides refreshing what is
/// shown:
///
///     ask(key)              he asks for something
///     giveUp()              he does something else in the view: chooses, types, closes it
///     receiveWanted(key)    in an open view: true for the answer to his last act. No other one changes his choice,
///                           page, filter, typed text, focus or scroll position
///     receive(key)          before something opens: true unless he has turned away since. What comes without having
///                           been asked for may open, too
///     fail(key)             the server has refused: he reads that no answer came, and may ask again
///     forget()              another session, an error that ends all, or the end of a view that asks anew when it opens
///                           again: as if nothing had been asked
///
/// A key is what a question is about and its answer names: the slot, the town, the searched words. Where answers name
/// nothing, leave it out. A list of offers that follows the player, and nobody else, looks so:
///
///     void TShop::search(const QString& words)  { answers.ask(words); handler->sendSearch(words); }
///     void TShop::setSelectedRow(int row)       { answers.giveUp(); selectedRow = row; }
///     void TShop::onOffersReceived(const QString& words)
///     {
///         const bool mayLead = answers.receiveWanted(words);
///         showOffers(mayLead ? FirstRow : rowOf(selectedOffer));
///     }
///
/// Each answer and refusal ends one question, so call one of receive, receiveWanted and fail once for each. Of several
/// questions with one key the newest decides. An answer that never comes harms nobody, since every question ends after
/// a while. Who must not go on before the answer looks at areOnTheWay; what to say meanwhile and afterwards is the
/// business of loadingText.
///
/// Not for what the client asks by itself, such as a refresh each minute: its answer leads nowhere. Nor for what the
/// player has chosen and the server will repeat: that is a TLastChoice.
///
/// TIsAnswer compares the key of a question with that of an answer, where they aren't equal.
template <typename TKey = std::monostate, typename TIsAnswer = std::equal_to<>>
class TAwaitedAnswers {
public:
    /// The listener is called when other answers are on the way than before, also because one never came.
    explicit TAwaitedAnswers(std::function<void()> listener = {},
                             std::chrono::milliseconds longestWait = LongestWaitForAnswer)
        : listener(std::move(listener)), longestWait(longestWait)
    {
        endOfOldest.setSingleShot(true);
        endOfOldest.callOnTimeout([this] { endQuestions(); });
    }

    void ask(const TKey& key = {})
    {
        questions.push_back({key, QDeadlineTimer(longestWait)});
        lastAsked = key;
        if (!endOfOldest.isActive())
            endOfOldest.start(longestWait);
        announceChange();
    }

    /// The player has turned away from all that is on the way. Scrolling and hovering while he waits don't count.
    void giveUp() { setAllWanted(false); }
    /// He has changed what this is about: the answers on the way are older.
    void giveUp(const TKey& key)
    {
        for (TQuestion& question : questions)
            question.isWanted = question.isWanted && !TIsAnswer()(question.key, key);
    }
    /// The player does something else that may bring the same answers.
    void welcome() { setAllWanted(true); }
    void forget()
    {
        const bool wereOnTheWay = !std::exchange(questions, {}).empty();
        if (std::exchange(lastAsked, std::nullopt) || wereOnTheWay)
            announceChange();
    }

    bool receive(const TKey& key = {})
    {
        const bool isWelcome = areWelcome(key);
        const bool wasAsked = endOldest(key);
        const bool answersLast = isAboutLast(key) && !areOnTheWay(key);
        if (answersLast)
            lastAsked.reset();
        if (wasAsked || answersLast)
            announceChange();
        return isWelcome;
    }
    bool receiveWanted(const TKey& key = {})
    {
        const bool answersLastAct = areOnTheWay(key) && isAboutLast(key);
        return receive(key) && answersLastAct;
    }
    void fail(const TKey& key = {})
    {
        if (endOldest(key))
            announceChange();
    }

    /// What receive would return.
    bool areWelcome(const TKey& key = {}) const
    {
        const auto newest = std::find_if(questions.rbegin(), questions.rend(), answeredBy(key));
        return newest == questions.rend() || newest->isWanted;
    }
    bool areOnTheWay(const TKey& key = {}) const { return std::ranges::any_of(questions, answeredBy(key)); }
    /// What he has asked for last is on the way.
    bool isLastOnTheWay() const { return lastAsked && areOnTheWay(*lastAsked); }
    /// What he has asked for last was refused or never came. A world may refuse in a plain text that doesn't say what
    /// it is about.
    bool haveNotCome() const { return lastAsked && !areOnTheWay(*lastAsked); }
    /// The same, if that was about this.
    bool haveNotCome(const TKey& key) const { return isAboutLast(key) && haveNotCome(); }
    /// Where an answer tells less than its question: the one that it ends. Servers answer in order.
    template <typename TFits>
    std::optional<TKey> oldest(const TFits& fits) const
    {
        const auto found = std::ranges::find_if(questions, fits, &TQuestion::key);
        return found == questions.end() ? std::nullopt : std::optional(found->key);
    }
    /// The key of the newest question of all, unless the player has given it up.
    std::optional<TKey> lastWanted() const
    {
        return questions.empty() || !questions.back().isWanted ? std::nullopt : std::optional(questions.back().key);
    }

private:
    struct TQuestion {
        TKey key;
        QDeadlineTimer end;
        bool isWanted = true;
    };

    static auto answeredBy(const TKey& key)
    {
        return [&key](const TQuestion& question) { return TIsAnswer()(question.key, key); };
    }
    bool isAboutLast(const TKey& key) const { return lastAsked && TIsAnswer()(*lastAsked, key); }
    void setAllWanted(bool areWanted)
    {
        for (TQuestion& question : questions)
            question.isWanted = areWanted;
    }
    bool endOldest(const TKey& key)
    {
        const auto oldest = std::ranges::find_if(questions, answeredBy(key));
        if (oldest == questions.end())
            return false;
        questions.erase(oldest);
        return true;
    }
    void endQuestions()
    {
        const auto ended =
            std::erase_if(questions, [](const TQuestion& question) { return question.end.hasExpired(); });
        if (!questions.empty())
            endOfOldest.start(std::chrono::milliseconds(questions.front().end.remainingTime()));
        if (ended != 0)
            announceChange();
    }
    void announceChange() const
    {
        if (listener)
            listener();
    }

    const std::function<void()> listener;
    const std::chrono::milliseconds longestWait;
    /// The oldest first.
    std::vector<TQuestion> questions;
    /// Until it is answered.
    std::optional<TKey> lastAsked;
    QTimer endOfOldest;
};

}
