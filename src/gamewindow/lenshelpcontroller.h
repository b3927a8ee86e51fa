#pragma once

#include <QObject>
#include <QPointer>
#include <QQuickItem>

namespace velmo::gamewindow {

/// What the lens help's panel shows, and where: beside the thing that it explains, inside the parent item. The lens
/// help's manager switches the help on and off and makes the panel.
class TLenshelpController : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool lenshelpVisible READ isLenshelpVisible NOTIFY lenshelpVisibleChanged)
    Q_PROPERTY(QString caption READ getCaption NOTIFY contentChanged)
    Q_PROPERTY(QString content READ getContent NOTIFY contentChanged)

public:
    explicit TLenshelpController(QQuickItem* parentItem, QObject* parent = nullptr);
    ~TLenshelpController() override;

    /// The rectangle is that of the explained thing in the scene.
    void showLenshelp(const QString& newCaption, const QString& newContent, const QRectF& newTriggerRect);
    void hideLenshelp();

    /// The controller takes the panel over; null while the help is off.
    void setLenshelpItem(QQuickItem* item);
    QQuickItem* getParentItem() const { return parentItem; }

    bool isLenshelpVisible() const { return lenshelpVisible; }
    QString getCaption() const { return caption; }
    QString getContent() const { return content; }
    QRectF getTriggerRect() const { return triggerRect; }

signals:
    void lenshelpVisibleChanged();
    void contentChanged();

private:
    void placeItem();

    const QPointer<QQuickItem> parentItem;
    QPointer<QQuickItem> lenshelpItem;
    bool lenshelpVisible = false;
    QString caption;
    QString content;
    QRectF triggerRect;
};

/// The top left corner for a panel beside the trigger, inside the bounds where it fits.
QPointF placeBeside(const QRectF& trigger, const QSizeF& panel, const QRectF& bounds);

}
