#include "engine/net/WebRequest.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>

struct WebRequestTest : EngineTest {};

TEST_F(WebRequestTest, WhatCannotBeSentEndsWithAReason)
{
    struct Case {
        const char *url, *reason;
    };
    for (const Case& c : {Case{"http://127.0.0.1:1/a?key=secret", "connect"}, {"http://example.com/a?key=secret", "plain http"},
                          {"ftp://127.0.0.1/a?key=secret", "rotocol"}, {"", ""}}) {
        int ends = 0;
        Ptr<WebRequest> request = WebRequest::Get(c.url);
        request->SetTimeout(30);
        request->Send([&](WebRequest&) { ends++; });
        EXPECT_EQ(ends, 0);
        Frames(2);
        EXPECT_EQ(ends, 1) << c.url;
        EXPECT_TRUE(request->IsNetworkError());
        EXPECT_EQ(request->Status(), 0);
        EXPECT_THAT(request->Error(), testing::HasSubstr(c.reason));
        EXPECT_THAT(request->Error(), testing::Not(testing::HasSubstr("secret")));
    }
    EXPECT_TRUE(WebRequest::Running().empty());
}
