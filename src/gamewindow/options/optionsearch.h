#pragma once

#include <QStringList>
#include <vector>

namespace velmo::gamewindow {

/// What the player looks for among the options and hotkeys. Each of his words has to begin a word of the text, or one
/// that means the same: "fps" finds the frame rate, but "mount" no amount. Which words mean the same is a text, too.
class TOptionSearch {
public:
    explicit TOptionSearch(const QString& words);

    bool finds(const QString& text) const;

private:
    /// For each word all that it may mean.
    std::vector<QStringList> meanings;
};

}
