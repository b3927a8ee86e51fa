#pragma once

#include <memory>
#include <QObject>
#include <QVariantList>
#include <vector>

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

class TOptionSearch;

/// Shows, hides and moves the buttons of the button bar in the options dialog. Every change acts at once.
class TButtonBarEditor : public QObject {
    Q_OBJECT
    /// All buttons, at first the shown ones before the others: what describeBarButton tells, and "isShown".
    Q_PROPERTY(QVariantList buttons READ getButtons NOTIFY buttonsChanged)
    /// The row of the first button that was searched; -1 without one.
    Q_PROPERTY(int foundRow MEMBER foundRow NOTIFY searched)

public:
    explicit TButtonBarEditor(std::shared_ptr<config::TClientOptions> clientOptions);

    /// With the next opening, the hidden buttons stand behind the shown ones again.
    void close() { buttons.clear(); }

    /// Remembers the bar as it is for takeBack.
    void keep();
    void takeBack();
    void resetTo(const config::TClientOptions& standard);
    /// A button is found by its text and the captions above all of them.
    void search(const TOptionSearch& search, const QString& captions);

    QVariantList getButtons() const;

public slots:
    /// The row among all, and where it goes.
    void move(int row, int target);
    void show(int row, bool isShown);

signals:
    void buttonsChanged();
    void searched();

private:
    struct TButton {
        int button = 0;
        bool isShown = false;
    };

    void read();
    void store();
    std::vector<int> shownButtons() const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::vector<TButton> buttons;
    std::vector<int> kept;
    int foundRow = -1;
};

}
