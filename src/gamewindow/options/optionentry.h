#pragma once

#include "gamewindow/options/optionpages.h"
#include "gamewindow/options/optionsearch.h"

#include <QStringList>
#include <QVariant>

namespace velmo::gamewindow {

/// One option of the options dialog for QML. Every change goes to the client options at once; the dialog can take back
/// all since the last keep.
class TOptionEntry : public QObject {
    Q_OBJECT
    /// A TOptionRow::EControl.
    Q_PROPERTY(int control READ getControl CONSTANT)
    Q_PROPERTY(QString text READ getText CONSTANT)
    /// For what a search has found: with the group, if that explains it.
    Q_PROPERTY(QString foundText READ getFoundText CONSTANT)
    Q_PROPERTY(QString tooltip READ getTooltip CONSTANT)
    Q_PROPERTY(QString lead READ getLead CONSTANT)
    Q_PROPERTY(QString hint READ getHint NOTIFY changed)
    Q_PROPERTY(bool isBeside READ isBeside CONSTANT)
    /// It stands below the check box that it needs.
    Q_PROPERTY(bool isIndented READ isIndented CONSTANT)
    Q_PROPERTY(bool isActive READ isActive NOTIFY changed)
    /// Whether a check box is ticked, the row of a choice, or where a slider stands.
    Q_PROPERTY(QVariant value READ getValue WRITE setValue NOTIFY changed)
    Q_PROPERTY(QString valueText READ getValueText NOTIFY changed)
    Q_PROPERTY(QStringList choices READ getChoices CONSTANT)
    /// What holds while the way of looting can't be chosen; else empty.
    Q_PROPERTY(QString imposed READ getImposed NOTIFY changed)
    Q_PROPERTY(double from READ getFrom CONSTANT)
    Q_PROPERTY(double to READ getTo CONSTANT)
    Q_PROPERTY(double step READ getStep CONSTANT)
    /// By the last search.
    Q_PROPERTY(bool isFound READ getIsFound NOTIFY foundChanged)

public:
    /// The group is the caption that explains the row, if it needs that.
    TOptionEntry(const TOptionRow& row, std::shared_ptr<config::TClientOptions> clientOptions, QObject* parent,
                 const char* group = nullptr);

    int getControl() const { return row.control; }
    QString getText() const;
    QString getFoundText() const;
    QString getTooltip() const;
    QString getLead() const;
    QString getHint() const;
    bool isBeside() const { return row.isBeside; }
    bool isIndented() const;
    bool isActive() const;
    QVariant getValue() const;
    void setValue(const QVariant& value);
    QString getValueText() const;
    QStringList getChoices() const;
    QString getImposed() const;
    double getFrom() const;
    double getTo() const;
    double getStep() const;

    /// The captions above it count as well.
    void search(const TOptionSearch& search, const QString& captions);
    bool getIsFound() const { return isFound; }
    void keep() { keptValue = read(); }
    void takeBack() { write(keptValue); }
    void resetTo(const config::TClientOptions& standard) { write(standard.getOption(row.option)); }
    /// Tells the document when the change concerns it.
    void onOptionChanged(int option);

signals:
    void changed();
    void foundChanged();

private:
    QVariant read() const { return clientOptions->getOption(row.option); }
    void write(const QVariant& value);

    const TOptionRow& row;
    const char* const group;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    QVariant keptValue;
    /// Made by the first search.
    QString searchedText;
    bool isFound = false;
};

}
