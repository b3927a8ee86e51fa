#pragma once

#include <QColor>
#include <QFont>
#include <QQuickItem>

class QQuickTextureFactory;

namespace velmo::qmlcomponents {

/// The dark wedge over something that cools down, and in its middle the time that is left. A hundred of them may change
/// ten times a second, so each wedge and each number is drawn only once, for all of them.
class TCooldownOverlayQuickItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(int percent MEMBER percent NOTIFY changed)
    Q_PROPERTY(int milliseconds MEMBER milliseconds NOTIFY changed)
    Q_PROPERTY(QFont font MEMBER font NOTIFY changed)
    Q_PROPERTY(QColor color MEMBER color NOTIFY changed)

public:
    explicit TCooldownOverlayQuickItem(QQuickItem* parent = nullptr);

    /// "11m", "1:05", "42" or "7.3"; empty below a tenth of a second.
    static QString timeText(int milliseconds);

signals:
    void changed();

protected:
    /// Chooses the pictures.
    void updatePolish() override;
    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*) override;

private:
    /// How much the wedge covers.
    int percent = 0;
    int milliseconds = 0;
    QFont font;
    QColor color;

    // Null for none; they live as long as the engine.
    QQuickTextureFactory* wedge = nullptr;
    QQuickTextureFactory* number = nullptr;
};

}
