#pragma once

#include <array>
#include <atomic>
#include <map>
#include <memory>
#include <QByteArray>
#include <QString>

namespace velmo::shared {

class TExceptionHandler;

/// Leaves a dump and a JSON file of facts about the client (version, machine, character, position)
/// in the crash-dump folder when the program crashes. The facts are set on the GUI thread as they
/// change.
class TCrashHandler {
public:
    static TCrashHandler& instance();

    TCrashHandler();
    ~TCrashHandler();

    /// May be called again; the metadata stay.
    void install(const QString& version, const QString& dumpFolder);

    /// Whether the system handles the crash too after the dump was written; so it does at first.
    void setPassCrashOn(bool passOn);

    void setMetadata(const QString& key, const QString& value);
    void removeMetadata(const QString& key);

    /// Writes the metadata and the present time beside the dump with this identifier. Runs in the
    /// crashed program: all but the time is ready.
    void writeCrashMetadata(const char* dumpFolder, const char* identifier) const;

    /// Tells this machine from others: 40 hexadecimal digits.
    static QString clientId();

private:
    /// The metadata file, complete but for the digits of the time.
    struct TMetadataFile {
        QByteArray text;
        int timestampPosition = 0;
    };

    static bool onDumpWritten(const char* dumpFolder, const char* identifier, bool isDumpWritten);
    void prepareMetadataFile();

    std::unique_ptr<TExceptionHandler> exceptionHandler;
    std::map<QString, QString> metadata;
    std::atomic<bool> passCrashOn = true;

    // One is current while the other is rebuilt: another thread may crash meanwhile.
    std::array<TMetadataFile, 2> metadataFiles;
    std::atomic<int> currentMetadataFile = 0;
};

}
