#pragma once

#include <memory>
#include <QObject>

namespace velmo::appearances {
class TAppearancesManager;
}

namespace velmo::qmlcomponents {

/// Tells QML documents the names of objects, as the root context's "AppearanceTypeHelper". Of an id only the low 16
/// bits count.
class TAppearanceTypeHelperQmlService : public QObject {
    Q_OBJECT

public:
    explicit TAppearanceTypeHelperQmlService(std::shared_ptr<const appearances::TAppearancesManager> appearancesManager,
                                             QObject* parent = nullptr);

    /// Each word begins with a capital. Empty for an unknown object.
    Q_INVOKABLE QString getObjectAppearanceTypeNameForID(int ID) const;
    Q_INVOKABLE QString getObjectAppearanceTypeDescriptionForID(int ID) const;
    /// The first object with this name, whatever its capitals; 0 when there is none.
    Q_INVOKABLE int getObjectAppearanceTypeIDByName(const QString& Name) const;

private:
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager;
};

}
