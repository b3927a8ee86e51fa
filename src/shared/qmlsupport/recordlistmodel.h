#pragma once

#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

namespace velmo::shared {

/// A list model whose roles are a table, numbered in its order from Qt::UserRole + 1:
///
///     TRecordListModel<TRule> rules({{"rule", [](const TRule& rule) -> QVariant { return rule.caption; }}});
template <class T>
class TRecordListModel : public TSimpleVectorAbstractListModel<T> {
public:
    struct TRole {
        const char* name;
        QVariant (*value)(const T& record);
    };

    explicit TRecordListModel(std::vector<TRole> roles, QObject* parent = nullptr)
        : TSimpleVectorAbstractListModel<T>(parent), roles(std::move(roles))
    {
    }

    QHash<int, QByteArray> roleNames() const override
    {
        QHash<int, QByteArray> names;
        for (size_t i = 0; i < roles.size(); ++i)
            names[FirstRole + int(i)] = roles[i].name;
        return names;
    }

    QVariant dataForEntry(const T& record, int role) const override
    {
        const size_t index = size_t(role - FirstRole);
        return role >= FirstRole && index < roles.size() ? roles[index].value(record) : QVariant();
    }

private:
    static constexpr int FirstRole = Qt::UserRole + 1;

    const std::vector<TRole> roles;
};

}
