#include <arpa/inet.h>
#include <atomic>
#include <csignal>
#include <future>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <latch>
#include <optional>
#include <random>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "app/protocol/Responses.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/net/Http.h"
#include "server/host/GameServer.h"
#include "server/host/HttpServer.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TemporaryFolder.h"

namespace server {
namespace {

using namespace app::protocol;
using platform::fromJson;
using platform::HttpCall;
using testing::HasSubstr;
using testing::Not;
using testing::ThrowsMessage;

int portOf(const std::string& url) { return std::stoi(url.substr(url.rfind(':') + 1)); }

// A client that keeps to no rule.
class Connection {
public:
    explicit Connection(int port) : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        const sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(std::uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    }
    Connection(Connection&& other) noexcept : _socket(std::exchange(other._socket, -1)) {}
    ~Connection() { close(_socket); }

    // False once the server has hung up.
    bool send(std::string_view bytes) const {
        return ::send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == ssize_t(bytes.size());
    }
    std::string readToEnd() const {
        std::string all;
        for (char letter; read(_socket, &letter, 1) == 1;) all += letter;
        return all;
    }

private:
    int _socket;
};

// Four clients that send a body without an end, until the server hangs up.
class Flood {
public:
    explicit Flood(const std::string& url) {
        while (_clients.size() < 4)
            _clients.push_back(std::async(std::launch::async, [this, client = Connection(portOf(url))] {
                const std::string more(1 << 20, 'a');
                client.send("POST /api HTTP/1.1\r\nContent-Length: 999999999999\r\n\r\n" + more);
                _begun.count_down();
                while (_megabytes < most && client.send(more)) ++_megabytes;
            }));
        _begun.wait();
    }

    bool isCutOff() {
        for (const std::future<void>& client : _clients) client.wait();
        return _megabytes < most;
    }

private:
    static constexpr int most = 10'000;  // in the second or less that a server has, no machine takes as many
    std::atomic<int> _megabytes = 0;
    std::latch _begun{4};
    std::vector<std::future<void>> _clients;
};

// gemwend_server as a process.
class ServerProgram {
public:
    explicit ServerProgram(const std::filesystem::path& data) {
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("gemwend_server");
        const char* words[] = {program.c_str(), "--data", data.c_str(),       "--environment",
                               "Development",   "--date", "2030-01-01T00:00", nullptr};
        int output[2];
        EXPECT_EQ(pipe(output), 0);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
        EXPECT_EQ(posix_spawn(&_process, words[0], &actions, nullptr, const_cast<char**>(words), environ), 0);
        posix_spawn_file_actions_destroy(&actions);
        close(output[1]);
        for (char letter; read(output[0], &letter, 1) == 1 && letter != '\n';) url += letter;
        close(output[0]);
    }
    ~ServerProgram() { end(SIGKILL); }

    // Returns its wait status.
    int end(int signal) {
        int status = -1;
        if (_process != 0 && kill(_process, signal) == 0) waitpid(_process, &status, 0);
        _process = 0;
        return status;
    }

    std::string url;

private:
    pid_t _process = 0;
};

struct Host : testing::Test {
    HttpCall send(const std::string& url, const std::string& form) {
        return http.start({.url = url, .method = "POST", .body = form});
    }
    HttpCall finished(HttpCall call) {
        while (!call.done()) http.update(std::chrono::milliseconds(100));
        return call;
    }
    std::string post(const std::string& url, const std::string& form) {
        const HttpCall call = finished(send(url, form));
        EXPECT_EQ(call.status(), 200) << call.error();
        return call.body();
    }
    // The fields that name the player, and his profile.
    std::pair<std::string, UserProfileData> logIn(const std::string& url, const std::string& securityKey) {
        const std::string key = "&security_key=" + securityKey;
        const auto registered =
            fromJson<RegisterResponse>(post(url, "cmd_id=register&hwid=a&age=0&gdpr_status=3" + key));
        const std::string user = "&user_id=" + std::to_string(registered.user_id);
        const auto login = fromJson<LoginResponse>(post(url, "cmd_id=login" + user + key));
        return {user + "&auth_key=" + login.auth_key, login.gamestate.value().user_model.value()};
    }

    platform::Http http;
    TemporaryFolder folder;
};

TEST_F(Host, GoesByTheClockThatItIsGivenAndHasANewKeyEachTime) {
    SharedClock clock(Time(std::chrono::seconds(1000)));
    const GameServer server({.dataFolder = folder / "made", .clock = std::ref(clock)});
    EXPECT_EQ(post(server.requestUrl(), "cmd_id=ping"), R"({"timestamp":1000})");
    clock.set(Time(std::chrono::milliseconds(2999'999)));
    EXPECT_EQ(post(server.requestUrl(), "cmd_id=ping"), R"({"timestamp":2999})");
    EXPECT_NE(GameServer({.dataFolder = folder}).securityKey(), server.securityKey());
}

TEST_F(Host, TakesLongFormsAndAnswersTooLongOnesWithAnError) {
    const GameServer server({.dataFolder = folder});
    EXPECT_THAT(post(server.requestUrl(), "a=" + std::string(900'000, 'a') + "&cmd_id=ping"), HasSubstr("timestamp"));
    EXPECT_THAT(post(server.requestUrl(), "cmd_id=ping&a=" + std::string(1'100'000, 'a')),
                HasSubstr(R"("id":0,"status":"error")"));
    EXPECT_THAT(post(server.url() + "/else%0Awhere", ""), HasSubstr(R"("id":0,"status":"error")"));
}

TEST_F(Host, ServesItsDocumentsAndNoOtherFile) {
    const GameServer server({.dataFolder = folder, .isOnMaintenance = true});
    const auto get = [&](const std::string& path) {
        return finished(http.start({.url = server.url() + path, .headers = {{"Range", "bytes=0-,0-,0-"}}}));
    };
    EXPECT_EQ(get("/texts.csv?version=1").body(), platform::readFile(platform::assetsFolder() / "texts.csv"));
    for (const char* path : {"/pictures/..%2Foffers.json", "/pictures/purse_icon.png", "/server.sqlite", "/api"})
        EXPECT_EQ(get(path).status(), 404) << path;
}

TEST_F(Host, RequestsThatComeAtOnceAreTakenOneAtATime) {
    const GameServer server({.dataFolder = folder});
    const std::string player = logIn(server.requestUrl(), server.securityKey()).first;
    std::vector<HttpCall> calls;
    for (int i = 0; i < 30; ++i) calls.push_back(send(server.newApiRequestUrl() + "purchase/moves", player));
    int bought = 0;
    for (HttpCall& call : calls)
        bought +=
            fromJson<InternalPurchaseResponse>(finished(std::move(call)).body()).status == PurchaseStatus::Success;
    EXPECT_EQ(bought, 2);
}

TEST_F(Host, ItsPortIsItsOwnUntilItEndsWhichASilentConnectionDoesNotHinder) {
    std::optional<GameServer> server(std::in_place, GameServer::Options{.dataFolder = folder});
    const int port = portOf(server->url());
    EXPECT_THAT([&] { GameServer({.dataFolder = folder / "second", .port = port}); },
                ThrowsMessage<std::runtime_error>(HasSubstr(std::to_string(port))));

    const Connection silent(port);
    post(server->requestUrl(), "cmd_id=ping");
    server.reset();
    EXPECT_EQ(silent.readToEnd(), "");
}

TEST_F(Host, WhoNeverStopsSendingIsCutOff) {
    HttpServer server(0);
    server.start({.patience = std::chrono::milliseconds(100)});
    EXPECT_TRUE(Flood(server.url()).isCutOff());
}

TEST_F(Host, WhoNeverStopsSendingDoesNotHinderItsEnd) {
    std::optional<HttpServer> server(std::in_place, 0);
    server->start({.patience = std::chrono::hours(1)});  // or they would be cut off without its end
    Flood flood(server->url());
    server.reset();
    EXPECT_TRUE(flood.isCutOff());
}

TEST_F(Host, WhoSendsNothingOrSlowlyKeepsNobodyWaiting) {
    const GameServer server({.dataFolder = folder});
    const int port = portOf(server.url());
    std::vector<Connection> silent;
    while (silent.size() < 300) silent.emplace_back(port);
    const Connection slow(port);
    slow.send("POST /api HTTP/1.1\r\nContent-Length: 11\r\n\r\ncmd_id");
    EXPECT_THAT(post(server.requestUrl(), "cmd_id=ping"), HasSubstr("timestamp"));
    EXPECT_EQ(silent.front().readToEnd(), "") << "so many are not kept open";
    slow.send("=ping");
    EXPECT_THAT(slow.readToEnd(), HasSubstr("timestamp"));
}

TEST_F(Host, AHeadWithoutAnEndIsCutOff) {
    const GameServer server({.dataFolder = folder});
    const std::string chunked = "POST /api HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n";
    for (const std::string& beginning : {std::string("GET /"), std::string("GET / HTTP/1.1\r\nCookie: "),
                                         chunked + "1;a=", chunked + "0\r\nCookie: "}) {
        const Connection client(portOf(server.url()));
        client.send(beginning);
        const std::string more(1 << 20, 'a');
        int taken = 0;
        while (taken < 64 && client.send(more)) ++taken;
        EXPECT_LT(taken, 64) << beginning << ": so many megabytes";
    }
}

TEST_F(Host, AWebPageCannotPlay) {
    const GameServer server({.dataFolder = folder});
    const HttpCall call = finished(http.start(
        {.url = server.requestUrl(), .method = "POST", .headers = {{"Origin", server.url()}}, .body = "cmd_id=ping"}));
    EXPECT_EQ(call.status(), 403);
    EXPECT_EQ(call.body(), "");
}

TEST_F(Host, AStateThatCannotBeOpenedIsNamedAndLeftAlone) {
    const std::string junk(5000, 'x');
    platform::writeFile(folder / "server.sqlite", junk);
    EXPECT_THAT([&] { GameServer({.dataFolder = folder}); },
                ThrowsMessage<std::runtime_error>(HasSubstr("server.sqlite")));
    EXPECT_EQ(platform::readFile(folder / "server.sqlite"), junk);
}

TEST_F(Host, OnAFullDiskOnlyItsLogNamesTheFile) {
    std::string logged, reply;
    {
        const GameServer server({.dataFolder = folder, .log = [&](const std::string& line) { logged += line; }});
        const FullDisk disk;
        reply = post(server.requestUrl(),
                     "cmd_id=register&hwid=a&age=0&gdpr_status=3&security_key=" + server.securityKey());
    }
    EXPECT_THAT(logged, HasSubstr("server.sqlite"));
    EXPECT_THAT(reply, AllOf(HasSubstr(R"("id":105)"), Not(HasSubstr("server.sqlite"))));
}

TEST_F(Host, KilledAtAnyMomentItHasLostNothingThatItAnswered) {
    const std::string key =
        GameServer({.dataFolder = folder, .environment = "Development", .usesEnvironmentsKey = true}).securityKey();
    std::mt19937 random(13);
    int answered = 150;
    bool mayBeDone = false;  // the request that got no answer
    for (int life = 0; life < 8; ++life) {
        ServerProgram program(folder);
        const std::string url = program.url + "/api";
        const auto [player, profile] = logIn(url, key);
        ASSERT_THAT(profile.gold, testing::AnyOf(answered, answered + mayBeDone));
        EXPECT_GE(profile.last_login_timestamp, 1'893'456'000) << "--date";

        const std::string setCoins = "cmd_id=cheat_gold" + player + "&gold=";
        for (auto left = 1 + random() % 20; left > 0; --left) post(url, setCoins + std::to_string(++answered));
        HttpCall last = send(url, setCoins + std::to_string(answered + 1));
        for (auto looks = random() % 200; looks > 0; --looks) http.update();
        program.end(SIGKILL);
        mayBeDone = finished(std::move(last)).failed();
        answered += !mayBeDone;
    }
    EXPECT_EQ(ServerProgram(folder).end(SIGINT), 0);
}

}  // namespace
}  // namespace server
