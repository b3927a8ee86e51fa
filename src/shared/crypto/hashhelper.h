#pragma once

#include <QByteArray>

namespace shared {

/// Digests as raw bytes.
class THashHelper {
public:
    virtual ~THashHelper() = default;

    virtual QByteArray sha256(const QByteArray& data) const;
    virtual QByteArray sha1(const QByteArray& data) const;
    virtual bool matchesSha256(const QByteArray& expected, const QByteArray& data) const;
};

}
