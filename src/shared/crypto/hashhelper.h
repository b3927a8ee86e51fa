#pragma once

#include <QByteArray>

namespace velmo::shared {

/// Digests as raw bytes.
class THashHelper {
public:
    QByteArray sha256(const QByteArray& data) const;
    QByteArray sha1(const QByteArray& data) const;
    bool matchesSha256(const QByteArray& expected, const QByteArray& data) const;
};

}
