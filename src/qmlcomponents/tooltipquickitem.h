#pragma once

#include "qmlcomponents/tooltipareaquickitem.h"

namespace velmo::qmlcomponents {

/// A tooltip with a text. It doesn't open while the text is empty.
class TTooltipQuickItem : public TTooltipAreaQuickItem {
    Q_OBJECT
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(QString heading READ heading WRITE setHeading NOTIFY headingChanged)
    Q_PROPERTY(int maxWidth READ maxWidth WRITE setMaxWidth NOTIFY maxWidthChanged)
    Q_PROPERTY(bool useRichText READ useRichText WRITE setUseRichText NOTIFY useRichTextChanged)

public:
    explicit TTooltipQuickItem(QQuickItem* parent = nullptr);

    QString text() const { return tooltipText; }
    void setText(const QString& text);

    /// A bold first line that names the thing; may be empty.
    QString heading() const { return tooltipHeading; }
    void setHeading(const QString& heading);

    /// In pixels; 0 for the usual width.
    int maxWidth() const { return widthLimit; }
    void setMaxWidth(int maxWidth);

    bool useRichText() const { return isRichText; }
    void setUseRichText(bool useRichText);

signals:
    void textChanged();
    void headingChanged();
    void maxWidthChanged();
    void useRichTextChanged();

public slots:
    void onBeforeTooltipShow();

protected:
    void componentComplete() override;

private:
    void setOnTooltip(const char* property, const QVariant& value);

    QString tooltipText;
    QString tooltipHeading;
    int widthLimit = 0;
    bool isRichText = false;
};

}
