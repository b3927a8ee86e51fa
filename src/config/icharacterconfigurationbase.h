#pragma once

#include <QJsonObject>
#include <QObject>

namespace velmo::config {

/// What the client remembers for one character. Each implementation is one file of the character's folder;
/// TCharacterConfigurationManager reads and writes them.
class ICharacterConfigurationBase : public QObject {
    Q_OBJECT

public:
    /// The file's name without its ending.
    virtual QString configurationKey() const = 0;
    virtual QJsonObject toJson() const = 0;
    /// What the object lacks keeps its value or falls back to the default, as each implementation likes.
    virtual void fromJson(const QJsonObject& object) = 0;

signals:
    /// Something changed that is to be written. Signals that come while the files are read don't count.
    void configurationChangedFromUserInput();
};

}
