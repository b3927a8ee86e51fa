#include "config/clientoptions.h"
#include "config/clientoptionsuploader.h"

#include <gtest/gtest.h>

using namespace velmo::config;

TEST(ClientOptionsUploader, SendsTheOptionsOnce)
{
    struct TSender : velmo::shared::TJsonDocumentHttpPostSender {
        void send(const QUrl& url, const QJsonDocument& document) override { sent.push_back({url, document}); }

        std::vector<std::pair<QUrl, QJsonDocument>> sent;
    };
    const auto sender = std::make_shared<TSender>();
    TClientOptionsUploader uploader(QUrl("https://there/"), sender);
    uploader.uploadClientOptions("a@b.example", TClientOptions().toJson());
    uploader.uploadClientOptions("a@b.example", "again");

    ASSERT_EQ(sender->sent.size(), 1u);
    const auto& [url, document] = sender->sent.front();
    EXPECT_EQ(url, QUrl("https://there/"));
    EXPECT_EQ(document["dataType"], 4);
    EXPECT_EQ(document["account"], "a@b.example");
    EXPECT_EQ(document["clientID"].toString().size(), 40);
    EXPECT_TRUE(QJsonDocument::fromJson(document["config"].toString().toUtf8())["options"].isObject());
}
