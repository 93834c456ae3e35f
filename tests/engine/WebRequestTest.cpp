#include "engine/net/WebRequest.h"

#include "engine/core/Value.h"
#include "engine/system/Clock.h"
#include "localserver/LocalServer.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

using testing::HasSubstr;

namespace {
struct WebRequestTest : EngineTest {
    LocalServer server;
    int ends = 0;

    // Sends it and runs until it has ended, which it must do once only.
    void Finish(const Ptr<WebRequest>& request, double within = 60)
    {
        ends = 0;
        request->Send([this](WebRequest&) { ends++; });
        EXPECT_EQ(ends, 0) << "ended inside the call";
        EXPECT_TRUE(Until([&] { return request->IsDone(); }, within)) << request->Url();
        Frames(3);
        EXPECT_EQ(ends, 1) << request->Url();
        EXPECT_TRUE(WebRequest::Running().empty());
    }
};
}

TEST_F(WebRequestTest, WhatCannotBeSentEndsWithAReason)
{
    struct Case {
        const char *url, *reason;
    };
    for (const Case& c : {Case{"http://127.0.0.1:1/a?key=secret", "connect"}, {"http://example.com/a?key=secret", "plain http"},
             {"ftp://127.0.0.1/a?key=secret", "rotocol"}, {"", ""}}) {
        Ptr<WebRequest> request = WebRequest::Get(c.url);
        Finish(request);
        EXPECT_TRUE(request->IsNetworkError());
        EXPECT_EQ(request->Status(), 0);
        EXPECT_FALSE(request->WasSent());
        EXPECT_THAT(request->Error(), HasSubstr(c.reason));
        EXPECT_THAT(request->Error(), testing::Not(HasSubstr("secret")));
    }
}

TEST_F(WebRequestTest, EveryKindOfRequestEndsOnceUnderEveryFault)
{
    const std::string chunked = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n";
    std::string endless = "HTTP/1.1 200 OK\r\n";
    for (int i = 0; i < 5000; i++) endless += "X-Header-" + std::to_string(i) + ": " + std::string(80, 'x') + "\r\n";

    struct Trouble {
        const char* name;
        Fault fault;
        int status;
        const char* error;
        double after = 0; // seconds that it takes
    };
    const Trouble troubles[] = {
        {"none", Fault::After(0), 200, ""},
        {"late", Fault::After(2000), 200, "", 2},
        {"status", Fault::WithStatus(503), 503, "status 503"},
        {"no reply", Fault::NoReply, 0, "timed out", 3},
        {"closed", Fault::Closed, 0, "mpty reply"},
        {"cut", Fault::Cut, 200, "closed"},
        {"endless headers", Fault::Raw(endless), 200, "too many headers"},
        {"broken chunks", Fault::Raw(chunked + "zz\r\nabc\r\n"), 200, "hunk"},
        {"chunks that stop", Fault::Raw(chunked + "ffff\r\nabc"), 200, "closed"},
        {"too large", Fault::Raw(chunked + "2000\r\n" + std::string(0x2000, 'x') + "\r\n0\r\n\r\n"), 200, "too large"},
        {"said to be too large", Fault::Raw("HTTP/1.1 200 OK\r\nContent-Length: 99999999999\r\n\r\nabc"), 200, "file size"},
        {"rubbish", Fault::Raw("rubbish\r\n\r\n"), 0, ""},
    };
    const std::string file = testing::TempDir() + "reply" + std::to_string(getpid());
    struct Kind {
        const char* name;
        std::function<Ptr<WebRequest>(const std::string&)> make;
    };
    const Kind kinds[] = {
        {"GET", [](const std::string& url) { return WebRequest::Get(url); }},
        {"HEAD", [](const std::string& url) { return WebRequest::Head(url); }},
        {"POST of a form", [](const std::string& url) { return WebRequest::Post(url, {{"a", "1"}}); }},
        {"POST of bytes", [](const std::string& url) { return WebRequest::Post(url, "{}", "application/json"); }},
        {"GET to a file",
            [&](const std::string& url) {
                Ptr<WebRequest> request = WebRequest::Get(url);
                request->SaveTo(file);
                return request;
            }},
    };
    for (const Trouble& trouble : troubles) {
        for (const Kind& kind : kinds) {
            SCOPED_TRACE(std::string(kind.name) + ", " + trouble.name);
            const bool head = kind.name == std::string("HEAD");
            server.Fail("time/0", trouble.fault, 1);
            Ptr<WebRequest> request = kind.make(server.Url("time/0"));
            request->SetTimeout(3);
            request->SetLimit(4096);
            const double start = Clock::Real();
            Finish(request);
            EXPECT_NEAR(Clock::Real() - start, trouble.after, 0.2);
            if (!head) {
                EXPECT_EQ(request->Status(), trouble.status);
                EXPECT_THAT(request->Error(), HasSubstr(trouble.error));
                EXPECT_EQ(request->Error().empty(), !*trouble.error && trouble.status);
                if (!request->Error().empty()) EXPECT_THAT(request->Error(), HasSubstr("/time/0"));
            }
            EXPECT_EQ(request->IsHttpError(), trouble.status == 503);
            struct stat unused;
            const bool saved = stat(file.c_str(), &unused) == 0;
            EXPECT_EQ(saved, kind.name == std::string("GET to a file") && !request->IsNetworkError());
            remove(file.c_str());
            server.Heal();
        }
    }
}

TEST_F(WebRequestTest, SendsWhatItWasGiven)
{
    Ptr<WebRequest> request = WebRequest::Post(server.Url("echo"), {{"b", "one two&3"}, {"a", "ü+%"}, {"empty", ""}});
    request->SetHeader("X-Test", "1");
    request->SetHeader("x-tEST", "2");
    request->SetHeader("X-Evil", "1\r\nCookie: stolen");
    Finish(request);
    EXPECT_TRUE(request->WasSent());
    EXPECT_EQ(server.LastRequest("echo"), Value(ValueMap{{"b", "one two&3"}, {"a", "ü+%"}, {"empty", ""}}));
    EXPECT_TRUE(Logged("X-Evil"));
    EXPECT_EQ(EncodeUrlPart("a b/ü?"), "a%20b%2F%C3%BC%3F");
}

TEST_F(WebRequestTest, WhatAKeptConnectionHasSwallowedCountsAsSent)
{
    Finish(WebRequest::Get(server.Url("time/0")));
    server.Fail("echo", Fault::Closed);
    Ptr<WebRequest> request = WebRequest::Post(server.Url("echo"), {{"a", "1"}});
    Finish(request);
    EXPECT_TRUE(request->IsNetworkError() && request->WasSent());
    EXPECT_EQ(server.CountRequests("echo"), 1);
}

TEST_F(WebRequestTest, RedirectsLeadOnButNotToOpenConnections)
{
    const auto redirect = [](const std::string& url) {
        return Fault::Raw("HTTP/1.1 302 Found\r\nLocation: " + url + "\r\nConnection: close\r\nContent-Length: 0\r\n\r\n");
    };
    server.Fail("first", redirect(server.Url("time/0")), 1);
    Ptr<WebRequest> followed = WebRequest::Get(server.Url("first"));
    Finish(followed);
    EXPECT_EQ(followed->Error(), "");
    EXPECT_EQ(followed->Status(), 200);
    EXPECT_EQ(followed->Url(), server.Url("time/0"));
    EXPECT_EQ(followed->Header("CONTENT-type"), "application/json");

    server.Fail("first", redirect("file:///etc/passwd"), 1);
    Ptr<WebRequest> refused = WebRequest::Get(server.Url("first"));
    Finish(refused);
    EXPECT_TRUE(refused->IsNetworkError());
    EXPECT_EQ(refused->Data(), "");
}

TEST_F(WebRequestTest, AbortingEndsItWhateverArrives)
{
    struct Case {
        const char* name;
        bool answered;
        int frames;
    };
    for (const Case& c : {Case{"at once", true, 0}, {"while it waits", false, 5}}) {
        SCOPED_TRACE(c.name);
        if (!c.answered) server.Fail("time/0", Fault::NoReply, 1);
        int ended = 0;
        Ptr<WebRequest> request = WebRequest::Get(server.Url("time/0"));
        request->Send([&](WebRequest&) { ended++; });
        Frames(c.frames);
        request->Abort();
        request->Abort();
        EXPECT_EQ(ended, 0);
        Frames(3);
        EXPECT_EQ(ended, 1);
        EXPECT_TRUE(request->IsNetworkError() && request->IsAborted());
        EXPECT_EQ(request->Data(), "");
    }
}

TEST_F(WebRequestTest, AWorkerMayWait)
{
    Ptr<WebRequest> request = WebRequest::Get(server.Url("time/0"));
    EXPECT_THROW(request->SendAndWait(), std::logic_error);
    std::thread([&] { request->SendAndWait(); }).join();
    EXPECT_EQ(request->Status(), 200);

    server.Fail("time/0", Fault::NoReply, 1);
    Ptr<WebRequest> silent = WebRequest::Get(server.Url("time/0"));
    silent->SetTimeout(5);
    std::atomic<bool> over = false;
    std::thread worker([&] {
        silent->SendAndWait();
        over = true;
    });
    while (!over) Frames(1);
    worker.join();
    EXPECT_THAT(silent->Error(), HasSubstr("timed out"));
}
