#include "web/webservices.h"

#include "project/projectfolders.h"
#include "shared/time/serverclock.h"
#include "web/newsservice.h"
#include "web/startscreencontent.h"

#include <QDir>
#include <QJsonDocument>
#include <QSettings>

namespace localworld {

/// "/store/32/NAME.png" was drawn by the build as a sign, "/store/NAME.png" as a view of the village.
static QByteArray storePicture(const QString& path)
{
    const int size = path.section('/', 2, 2).toInt();
    const QString folder = size > 0 ? QString("storepictures/%1/").arg(size) : "worldpictures/store/";
    QFile file(velmo::project::buildPath(folder + path.section('/', -1)));
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QByteArray TWebServices::answer(const THttpServer::TRequest& request)
{
    const QJsonObject document = QJsonDocument::fromJson(request.body).object();
    if (request.path == loginUrl().path())
        return QJsonDocument(login.answer(document)).toJson();
    if (request.path == clientServiceUrl().path())
        return QJsonDocument(answerClientService(document)).toJson();
    if (request.path == hintsUrl().path())
        return QJsonDocument(hintsDocument()).toJson();
    if (request.path == crashReportUrl().path())
        return "Thank you.";
    if (request.path == tutorialProgressUrl().path()) {
        login.noteTutorialProgress(document);
        return "{}";
    }
    if (request.path.startsWith(recordingsUrl().path().toUtf8() + '/')) {
        const auto recording = recordings.find(QString(request.path).section('/', -1));
        return recording == recordings.end() ? QByteArray() : recording->second();
    }
    if (request.path.startsWith(storePicturesUrl().path().toUtf8() + '/'))
        return storePicture(request.path);
    return {};
}

QJsonObject TWebServices::answerClientService(const QJsonObject& request) const
{
    const QString type = request["type"].toString();
    const QDate today = velmo::shared::lastServerSaveDateTime().date();
    if (type == "cacheinfo")
        return {{"playersonline", countPlayersOnline()},
                {"twitchstreams", 18},
                {"twitchviewer", 641},
                {"gamingyoutubestreams", 6},
                {"gamingyoutubeviewer", 207}};
    if (type == "boostedcreature" && !races.empty())
        return {{"raceid", races[today.toJulianDay() % races.size()]}};
    if (type == "eventschedule")
        return eventScheduleDocument(today);
    if (type == "news")
        return newsDocument(request);
    if (type == "newsviewed")
        return {};
    return {{"errorCode", 1}, {"errorMessage", "The local world has no such service."}};
}

bool TWebServices::writeConfigIni(const QString& path) const
{
    const bool isNew = !QFile::exists(path);
    if (isNew) {
        QDir().mkpath(QFileInfo(path).path());
        QFile::copy(velmo::project::sourcePath("conf/config.ini"), path);
    }

    QSettings config(path, QSettings::IniFormat);
    config.beginGroup("URLS");
    if (!isNew && QUrl(config.value("loginWebService").toString()).host() != loginUrl().host())
        return false;

    config.setValue("loginWebService", loginUrl().toString());
    config.setValue("clientWebService", clientServiceUrl().toString());
    config.setValue("hintsUrl", hintsUrl().toString());
    config.setValue("crashReportUrl", crashReportUrl().toString());
    config.setValue("tutorialProgressWebService", tutorialProgressUrl().toString());
    config.endGroup();
    // Without a graphics card the whole atlas is cleared before the first picture, and the client needs little of it.
    config.setValue("GRAPHICS/qsgAtlasWidth", 1024);
    config.setValue("GRAPHICS/qsgAtlasHeight", 1024);
    config.sync();
    if (config.status() != QSettings::NoError)
        throw std::runtime_error("Not written: " + path.toStdString());
    return true;
}

}
