#include <arpa/inet.h>
#include <atomic>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

#include "framework/device/NetworkUtils.h"
#include "framework/device/PictureLoader.h"
#include "platform/data/Resources.h"

using namespace framework;

namespace {

TEST(NetworkUtils, HidesWhatNoLogMayHold) {
    platform::HttpForm form;
    form.add("cmd_id", "ping").add("auth_key", "k3y").add("receipt", "r").add("name", "A B");
    std::string shown = NetworkUtils::getFormData(form);
    EXPECT_THAT(shown, testing::AllOf(testing::StartsWith("cmd_id=ping&auth_key="), testing::EndsWith("name=A+B")));
    EXPECT_THAT(shown, testing::Not(testing::HasSubstr("k3y")));
}

// Hands out files by their paths; what it doesn't know it never answers.
class FileServer {
public:
    explicit FileServer(std::map<std::string, std::string> files) : _files(std::move(files)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) || listen(_socket, 8)) abort();
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        _serving = std::thread([this] { serve(); });
    }
    ~FileServer() {
        _isOver = true;
        _serving.join();
        for (int guest : _guests) close(guest);
        close(_socket);
    }
    std::string url;

private:
    void serve() {
        while (!_isOver) {
            pollfd waiting{_socket, POLLIN, 0};
            if (poll(&waiting, 1, 10) != 1) continue;
            int guest = _guests.emplace_back(accept(_socket, nullptr, nullptr));
            char request[4096];
            ssize_t size = recv(guest, request, sizeof request, 0);
            std::string path(request, std::size_t(std::max<ssize_t>(size, 0)));
            path = path.substr(5, path.find(' ', 5) - 5);
            auto file = _files.find(path);
            if (file == _files.end()) continue;
            std::string answer = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(file->second.size()) +
                                 "\r\nConnection: close\r\n\r\n" + file->second;
            send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    }

    std::map<std::string, std::string> _files;
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<int> _guests;
    std::atomic<bool> _isOver = false;
    std::thread _serving;
};

TEST(PictureLoader, TakesOnlyWholePictures) {
    std::filesystem::path folder = testing::TempDir() + "pictures" + std::to_string(::getpid());
    platform::writeFile(folder / "half.png", "\x89PNG\r\n");
    platform::writePng(folder / "whole.png", platform::Pixels(3, 2));
    std::string png = *platform::readFile(folder / "whole.png");
    FileServer server({{"offer.png", png}, {"login.png", "<html>Welcome to our hotel!</html>"}});

    platform::World world;
    platform::Http http;
    auto& loader = world.root().add<PictureLoader>(http);
    struct Case {
        const char* local;
        const char* path;
        float frame;
        int width;          // 0: has failed
        bool isDownloaded;  // the bytes are there to be kept
    };
    for (auto [local, path, frame, width, isDownloaded] : {
             Case{"whole.png", "unknown.png", 0, 3, false}, Case{"missing.png", "offer.png", 0, 3, true},
             Case{"half.png", "offer.png", 0, 3, true}, Case{"missing.png", "login.png", 0, 0, false},
             Case{"missing.png", "unknown.png", 1, 0, false},  // a minute passes
         }) {
        SCOPED_TRACE(path);
        int answers = 0;
        loader.loadTextureFromLocalOrUrlPath(folder / local, server.url + path, [&](auto texture, const auto& bytes) {
            ++answers;
            EXPECT_EQ(texture ? texture->width : 0, width);
            EXPECT_EQ(bytes, isDownloaded ? png : "");
        });
        EXPECT_EQ(answers, local == std::string("whole.png"));
        for (int i = 0; i < 2000 && answers == 0; ++i) {
            http.update(std::chrono::milliseconds(5));
            world.step(frame);
        }
        EXPECT_EQ(answers, 1);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
