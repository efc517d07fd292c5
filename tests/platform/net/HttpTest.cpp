#include <atomic>
#include <cstdio>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "platform/net/Http.h"
#include "platform/net/Network.h"
#include "platform/scene/World.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::Not;

// A server that does to its callers what the path asks for.
class RudeServer {
public:
    std::string url(const std::string& path) const { return _server.url(path); }
    std::map<std::string, std::string> pages;  // whole answers by path; fill it before asking

private:
    // It hangs up after each answer and has to say so, or the next request may take that connection and be reset.
    static std::string closing(std::string answer) {
        if (answer.starts_with("HTTP/")) answer.insert(answer.find("\r\n"), "\r\nConnection: close");
        return answer;
    }

    void serve(const LoopbackServer::Guest& guest) const {
        const std::string path = guest.path();
        if (auto page = pages.find(path); page != pages.end()) {
            guest.tell(closing(page->second));
        } else if (path == "/echo") {
            guest.answer(200, guest.request);
        } else if (path == "/slow") {
            guest.tell(closing("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n"));
            for (const char* letter : {"s", "l", "o", "w", "!"}) guest.wait(60ms), guest.tell(letter);
        } else if (path == "/never") {
            guest.wait(1min);
        } else if (path == "/endless") {
            guest.tell("HTTP/1.1 200 OK\r\n\r\n");
            while (guest.tell(std::string(65536, 'x'))) {
            }
        } else {
            guest.answer(404, "none");
        }
    }

    LoopbackServer _server{[this](const LoopbackServer::Guest& guest) { serve(guest); }};
};

std::string redirect(int status, const std::string& to) {
    return "HTTP/1.1 " + std::to_string(status) + " Moved\r\nLocation: " + to + "\r\nContent-Length: 5\r\n\r\nmoved";
}

void finish(platform::Http& http, const platform::HttpCall& call) {
    while (!call.done()) http.update(20ms);
}

TEST(Http, EndsEveryRequestInTimeWhateverTheServerDoes) {
    RudeServer server;
    server.pages = {
        {"/good", "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngood"},
        {"/cut", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf a"},
        {"/more", "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngood and then some"},
        {"/boast", "HTTP/1.1 200 OK\r\nContent-Length: 99999999999\r\n\r\nsmall"},
        {"/garbage", "\x01\x02 nothing that anyone speaks\r\n\r\n"},
        {"/nothing", ""},
        {"/broken", "HTTP/1.1 500 Oh\r\nContent-Length: 5\r\n\r\nsorry"},
        {"/circle", redirect(302, "/circle")},
        {"/file", redirect(302, "file:///etc/hostname")},
    };
    struct Case {
        std::string path;
        int status;
        std::string body;
        std::string error;  // a part of it; empty for a good answer
        bool anyStatus = false;
        platform::HttpCall call = {};
    };
    Case cases[] = {
        {"/good", 200, "good", ""},
        {"/slow", 200, "slow!", ""},
        {"/more", 200, "good", ""},
        {"/missing", 404, "none", "the server answered 404"},
        {"/broken", 500, "sorry", "the server answered 500"},
        {"/broken", 500, "sorry", "", true},
        {"/cut", 200, "half a", "94 bytes"},
        {"/boast", 200, "", "Maximum file size exceeded"},
        {"/endless", 200, "*", "200000 bytes"},
        {"/garbage", 0, "", "HTTP/0.9"},
        {"/nothing", 0, "", "Empty reply"},
        {"/never", 0, "", "too slow"},
        {"/circle", 302, "moved", "redirects without end"},
        {"/file", 0, "", "file"},
    };
    platform::Http http;
    for (Case& c : cases)
        c.call = http.start({.url = server.url(c.path),
                             .anyStatus = c.anyStatus,
                             .largest = 200000,
                             .stallSeconds = c.path == "/never" ? 1 : 60});
    for (const Case& c : cases) finish(http, c.call);

    for (const Case& c : cases) {
        SCOPED_TRACE(c.path);
        EXPECT_EQ(c.call.status(), c.status);
        if (c.body != "*") {
            EXPECT_EQ(c.call.body(), c.body);
        }
        EXPECT_EQ(c.call.failed(), !c.error.empty());
        EXPECT_THAT(c.call.error(), HasSubstr(c.error));
    }
}

// The server goes on only after a hundred frames: a frame that waited for it would wait for ever.
TEST(Http, NoFrameWaitsForAServer) {
    std::atomic<bool> isReleased = false;
    LoopbackServer server([&](const LoopbackServer::Guest& guest) {
        guest.tell("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngo");
        while (!isReleased) guest.wait(1ms);
        guest.tell("od");
    });
    platform::Http http;
    platform::HttpCall call = http.start({.url = server.url("/")});
    for (int frame = 0; frame < 100; ++frame) http.update();
    EXPECT_FALSE(call.done());
    isReleased = true;
    finish(http, call);
    EXPECT_EQ(call.body(), "good");
}

TEST(Http, AsksThisMachineItself) {
    setenv("http_proxy", "http://127.0.0.1:1", 1);  // as companies have it for all their machines
    RudeServer server;
    platform::Http http;
    platform::HttpCall call = http.start({.url = server.url("/echo")});
    finish(http, call);
    unsetenv("http_proxy");
    EXPECT_EQ(call.error(), "");
}

TEST(Http, SendsWhatItIsGiven) {
    RudeServer server;
    platform::Http http;
    platform::HttpForm form;
    form.add("cmd_id", 7).add("offers[]", "a b").add("offers[]", "Привет & +1").add("empty", "");
    platform::HttpCall post = http.start(platform::HttpRequest::post(server.url("/echo"), form));
    platform::HttpCall put =
        http.start({.url = server.url("/echo"),
                    .method = "PUT",
                    .headers = {{"Content-Type", "application/json"}, {"Authorization", "Basic x"}},
                    .body = {"\0id", 3}});
    platform::HttpCall bare = http.start({.url = server.url("/echo"), .method = "POST"});
    platform::HttpCall remove =
        http.start({.url = server.url("/echo"), .method = "DELETE", .headers = {{"X-Empty", ""}}});
    finish(http, post);
    finish(http, put);
    finish(http, remove);
    finish(http, bare);
    EXPECT_THAT(post.body(), testing::StartsWith("POST /echo HTTP/1.1\r\n"));
    EXPECT_THAT(post.body(), HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
    EXPECT_THAT(post.body(), testing::EndsWith("\r\n\r\ncmd_id=7&offers%5B%5D=a+b&offers%5B%5D="
                                               "%D0%9F%D1%80%D0%B8%D0%B2%D0%B5%D1%82+%26+%2B1&empty="));
    EXPECT_THAT(put.body(), testing::StartsWith("PUT /echo"));
    EXPECT_THAT(put.body(), HasSubstr("Authorization: Basic x\r\n"));
    EXPECT_THAT(put.body(), HasSubstr("Content-Type: application/json\r\n"));
    EXPECT_THAT(put.body(), testing::EndsWith(std::string("\r\n\r\n\0id", 7)));
    EXPECT_THAT(bare.body(), HasSubstr("Content-Length: 0\r\n"));
    EXPECT_THAT(remove.body(), testing::StartsWith("DELETE /echo"));
    EXPECT_THAT(remove.body(), HasSubstr("X-Empty:"));
}

TEST(Http, NeverCarriesCredentialsToAnotherServer) {
    RudeServer here, there;
    here.pages = {{"/home", redirect(302, "/echo")},
                  {"/home307", redirect(307, "/echo")},
                  {"/away", redirect(302, there.url("/echo"))},
                  {"/away307", redirect(307, there.url("/echo"))}};
    platform::Http http;
    auto ask = [&](const std::string& path, const std::string& method) {
        std::string url = here.url(path).insert(7, "ann:secret@");
        platform::HttpCall call = http.start(
            {.url = url, .method = method, .headers = {{"X-Key", "secret"}}, .body = method == "POST" ? "secret" : ""});
        finish(http, call);
        return call;
    };
    EXPECT_THAT(ask("/home", "GET").body(), HasSubstr("X-Key: secret"));
    EXPECT_THAT(ask("/home", "POST").body(), AllOf(testing::StartsWith("GET /echo"), testing::EndsWith("\r\n\r\n")));
    EXPECT_THAT(ask("/home307", "POST").body(), testing::EndsWith("\r\n\r\nsecret"));
    for (const char* method : {"GET", "POST"}) {
        platform::HttpCall call = ask("/away", method);
        EXPECT_THAT(call.body(), testing::StartsWith("GET /echo")) << method;
        EXPECT_THAT(call.body(), Not(HasSubstr("secret"))) << method;
        EXPECT_THAT(call.body(), Not(HasSubstr("Authorization"))) << method;
    }
    EXPECT_EQ(ask("/away307", "POST").error(), "the server redirects what was sent to another server");
}

TEST(Http, RefusesWhatItMustNotSend) {
    RudeServer server;
    platform::Http http;
    for (const auto& [url, name, value] : std::vector<std::array<std::string, 3>>{
             {"file:///etc/hostname", "X", "x"},
             {"ftp://127.0.0.1/x", "X", "x"},
             {server.url("/echo"), "X", "a\r\nHost: b"},
             {server.url("/echo"), "X: a\r\nHost", "b"},
             {"", "X", "x"},
         }) {
        platform::HttpCall call = http.start({.url = url, .headers = {{name, value}}});
        finish(http, call);
        EXPECT_TRUE(call.failed()) << url;
        EXPECT_EQ(call.status(), 0) << url;
    }
}

TEST(Http, ChecksCertificates) {
    TemporaryFolder folder;
    FILE* server =
        popen(("cd '" + folder.string() +
               "' && openssl req -x509 -newkey rsa:2048 -nodes -days 1 -subj /CN=localhost -keyout key -out own"
               " 2>/dev/null && echo $$ && exec openssl s_server -accept 0 -www -key key -cert own 2>/dev/null")
                  .c_str(),
              "r");
    int process = 0, port = 0;
    char line[256];
    ASSERT_TRUE(fgets(line, sizeof line, server) && sscanf(line, "%d", &process) == 1);
    while (port == 0 && fgets(line, sizeof line, server))
        if (std::string(line).starts_with("ACCEPT")) port = atoi(strrchr(line, ':') + 1);
    ASSERT_GT(port, 0);
    platform::Http http;
    platform::HttpCall call = http.start({.url = "https://localhost:" + std::to_string(port) + "/"});
    finish(http, call);
    EXPECT_THAT(call.error(), HasSubstr("certificate"));
    EXPECT_EQ(call.body(), "");
    kill(process, SIGKILL);
    pclose(server);
}

TEST(Http, EndsWithItsOwners) {
    RudeServer server;
    auto http = std::make_unique<platform::Http>();
    platform::HttpCall kept = http->start({.url = server.url("/never")});
    {
        platform::HttpCall dropped = http->start({.url = server.url("/endless")});
    }
    http->update(20ms);
    EXPECT_FALSE(kept.done());
    http.reset();
    EXPECT_TRUE(kept.done());
    EXPECT_TRUE(kept.failed());
}

// On a kept connection that the server has closed meanwhile, it would be sent a second time.
TEST(Http, NeverPostsOverAConnectionThatWasUsedBefore) {
    LoopbackServer server([](const LoopbackServer::Guest& guest) {
        guest.tell("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok");
        guest.wait(1min);  // keeps the connection, and never reads from it again
    });
    platform::Http http;
    finish(http, http.start({.url = server.url()}));
    for (int i = 0; i < 2; ++i) {
        const platform::HttpCall call = http.start(platform::HttpRequest::post(server.url(), {}));
        finish(http, call);
        EXPECT_EQ(call.body(), "ok") << call.error();
    }
}

TEST(Network, ARepeatableFrameWaitsForTheAnswers) {
    RudeServer server;
    platform::World world;
    world.isRepeatable = true;
    const platform::HttpCall call = world.root().add<platform::Network>().http.start({.url = server.url("/slow")});
    world.step(1.0f / 60);
    EXPECT_EQ(call.body(), "slow!");
}

}  // namespace
