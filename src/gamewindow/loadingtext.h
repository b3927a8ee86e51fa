#pragma once

#include "shared/awaitedanswers.h"

#include <QString>
#include <type_traits>

namespace velmo::gamewindow {

QString loadingText(bool areOnTheWay, bool haveNotCome);

/// How it stands with what the player has asked for last: the id of the text that says that it is loading, or that no
/// answer came; empty once it is there. Lists and tables take it as their loadingText, other pages show qsTrId() of it
/// in place of what they have to show.
template <typename TKey, typename TIsAnswer>
QString loadingText(const shared::TAwaitedAnswers<TKey, TIsAnswer>& answers)
{
    return loadingText(answers.isLastOnTheWay(), answers.haveNotCome());
}

/// The same for a page that shows only what was asked with this key.
template <typename TKey, typename TIsAnswer>
QString loadingText(const shared::TAwaitedAnswers<TKey, TIsAnswer>& answers, const std::type_identity_t<TKey>& key)
{
    return loadingText(answers.areOnTheWay(key), answers.haveNotCome(key));
}

}
