#include "server/script.h"

#include "server/bytes.h"

#include <QRegularExpression>

namespace localworld {

namespace {

void writeNumber(TByteWriter& writer, const QRegularExpressionMatch& word)
{
    const QString digits = word.captured("number");
    const int width = word.captured("width").toInt();
    const int point = digits.indexOf('.');
    if (point >= 0)
        writer.decimal(quint8(digits.size() - point - 1), QString(digits).remove('.').toLongLong());
    else if (width == 16)
        writer.u16(quint16(digits.toUInt(nullptr, 0)));
    else if (width == 32)
        writer.u32(digits.toUInt(nullptr, 0));
    else
        writer.u8(quint8(digits.toUInt(nullptr, 0)));
}

QByteArray messagesOf(const QString& text)
{
    static const QRegularExpression words(
        R"re(\G\s*(?:"(?<text>[^"]*)"|(?<number>0x[0-9A-Fa-f]+|-?\d+\.\d+|\d+)(?::(?<width>16|32))?)(?=\s|$))re");
    TByteWriter writer;
    int end = 0;
    for (auto match = words.globalMatch(text); match.hasNext();) {
        const QRegularExpressionMatch word = match.next();
        end = word.capturedEnd();
        if (word.captured("number").isEmpty())
            writer.string(word.captured("text").toLatin1());
        else
            writeNumber(writer, word);
    }
    if (!text.mid(end).trimmed().isEmpty())
        throw std::runtime_error("not understood: " + text.mid(end).toStdString());
    return writer;
}

}

TScript::TScript(const QByteArray& text)
{
    for (const QByteArray& rawLine : text.split('\n')) {
        const QString line = QString::fromUtf8(rawLine).trimmed();
        if (line.isEmpty() || line.startsWith('#'))
            continue;
        const QString occasion = line.section(QRegularExpression("\\s+"), 0, 0);
        packetsByOccasion.emplace(occasion.toLatin1(), messagesOf(line.mid(occasion.size())));
    }
}

std::vector<QByteArray> TScript::packets(const QByteArray& occasion) const
{
    std::vector<QByteArray> packets;
    const auto [first, last] = packetsByOccasion.equal_range(occasion);
    std::transform(first, last, std::back_inserter(packets), [](const auto& entry) { return entry.second; });
    return packets;
}

void TScript::play(TGameServer& server) const
{
    const auto sendPackets = [&server, script = *this](const QByteArray& occasion) {
        for (const QByteArray& packet : script.packets(occasion))
            server.send(packet);
    };
    QObject::connect(&server, &TGameServer::loggedIn, [sendPackets] { sendPackets("login"); });
    QObject::connect(&server, &TGameServer::messageReceived, [sendPackets](const QByteArray& message) {
        sendPackets(QByteArray::number(quint8(message.at(0))));
    });
}

}
