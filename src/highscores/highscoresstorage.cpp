#include "highscores/highscoresstorage.h"

namespace velmo::highscores {

void THighscoresStorage::setPage(THighscoresPage newPage)
{
    page = std::move(newPage);
    errorCode = None;
    emit highScoresUpdated();
}

void THighscoresStorage::setError(int code)
{
    errorCode = code;
    emit highScoresError();
}

}
