#pragma once

#include "web/httpserver.h"
#include "web/loginservice.h"

namespace localworld {

/// The web services that a client uses, behind one web server. It runs from its construction on.
class TWebServices {
public:
    TLoginService login;
    THttpServer http{[this](const THttpServer::TRequest& request) { return answer(request); }};

    std::function<int()> countPlayersOnline = [] { return 0; };
    /// Recorded sessions and what belongs to them, by file name.
    std::map<QString, std::function<QByteArray()>> recordings;
    /// One of them is boosted each day.
    std::vector<int> races;

    QUrl loginUrl() const { return http.url("/login"); }
    QUrl clientServiceUrl() const { return http.url("/clientservice"); }
    QUrl crashReportUrl() const { return http.url("/crashreport"); }
    QUrl hintsUrl() const { return http.url("/hints.json"); }
    QUrl tutorialProgressUrl() const { return http.url("/tutorialprogress"); }
    /// Before the file names.
    QUrl recordingsUrl() const { return http.url("/recordings"); }
    /// Before the names of the store's pictures, which may have a size in front.
    QUrl storePicturesUrl() const { return http.url("/store"); }

    /// Enters the addresses into a config.ini, which is made from the client's defaults where there is none. One with
    /// the addresses of a real world is left alone: false.
    bool writeConfigIni(const QString& path) const;

private:
    QByteArray answer(const THttpServer::TRequest& request);
    QJsonObject answerClientService(const QJsonObject& request) const;
};

}
