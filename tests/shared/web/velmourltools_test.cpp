#include "shared/clipboardhelper.h"
#include "shared/web/velmourltools.h"

#include <gtest/gtest.h>
#include <QClipboard>
#include <QGuiApplication>

using namespace velmo::shared;

TEST(VelmoUrlTools, DefusesOnlyDottedWords)
{
    const struct {
        const char *text, *sanitized;
    } cases[] = {
        {"see www.exämple.com, très bien", "see www.ex?mple.com, très bien"},
        {"www.exa\u0301mple.com", "www.exa?mple.com"},
        {"ä.ö.ü", "?.?.?"},
        {"été. Ça va", "été. Ça va"},
        {"Ännchen weighs 12.50 oz", "Ännchen weighs 12.50 oz"},
        {".é a.b", ".é a.b"},
        {"é..é x.y", "é..é x.y"},
        {"", ""},
    };
    const TVelmoUrlTools tools;
    for (const auto& c : cases)
        EXPECT_EQ(tools.sanitizeUrls(c.text).toStdString(), c.sanitized);
}

TEST(VelmoUrlTools, RecognisesUrls)
{
    const TVelmoUrlTools tools;
    EXPECT_TRUE(tools.looksLikeUrl("go to host.example now"));
    EXPECT_FALSE(tools.looksLikeUrl("It weighs 12.50 oz."));
    EXPECT_FALSE(tools.looksLikeUrl("The end. Or not."));

    EXPECT_FALSE(tools.containsNonUrlCharacters("http://a-b_c.d/?e=F&g$+1"));
    for (const char* text : {"a b", "#", "a`", "{", "é", "\n"})
        EXPECT_TRUE(tools.containsNonUrlCharacters(text)) << text;
}

TEST(VelmoClipboardHelper, CopiesTextAsItIsOrSanitized)
{
    TVelmoClipboardHelper helper(std::make_shared<velmo::shared::TClipboardHelper>(),
                                 std::make_shared<TVelmoUrlTools>());
    helper.copyText("www.é.com");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "www.é.com");
    helper.copyTextWithSanitizedUrls("www.é.com");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "www.?.com");
}
