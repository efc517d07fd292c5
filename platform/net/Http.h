#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

using HttpFields = std::vector<std::pair<std::string, std::string>>;

// A text as one piece of an address's path, whatever it holds. A form has "+" for a blank.
std::string percentEncoded(std::string_view text, std::string_view blank = "%20");

// A form for application/x-www-form-urlencoded: the fields in their order, the same name as often as it is added.
class HttpForm {
public:
    HttpForm& add(std::string name, std::string value);
    HttpForm& add(std::string name, std::int64_t value) { return add(std::move(name), std::to_string(value)); }

    const HttpFields& fields() const { return _fields; }
    std::string encoded() const;

private:
    HttpFields _fields;
};

struct HttpRequest {
    std::string url;  // http or https
    std::string method = "GET";
    HttpFields headers = {};
    std::string body = {};
    bool anyStatus = false;           // a status of 400 or more is an answer like any other
    std::size_t largest = 64u << 20;  // bytes of an answer; more of them fail the request
    int connectSeconds = 15;
    int stallSeconds = 30;  // how long nothing, or next to nothing, may come

    static HttpRequest post(std::string url, const HttpForm& form);
};

// What a test or a soak has befall one request. As it is made, nothing does.
struct HttpMishap {
    bool losesRequest = false;                          // it never arrives
    bool losesAnswer = false;                           // it is carried out, and fails all the same
    std::optional<std::string> answer = {};             // it never arrives, and this comes back
    std::function<void(std::string& body)> spoil = {};  // changes the server's answer
    std::function<bool()> isLate = {};                  // the outcome is held back while this says so
};

// A request on its way and then its outcome. It belongs to whoever holds it: destroying it cancels the request.
class HttpCall {
public:
    HttpCall();  // none
    HttpCall(HttpCall&&) noexcept;
    HttpCall& operator=(HttpCall&&) noexcept;
    ~HttpCall();

    explicit operator bool() const { return _transfer != nullptr; }
    bool done() const;
    bool failed() const { return !error().empty(); }
    const std::string& error() const;  // why there is no good answer; never holds what was sent
    int status() const;                // 0 where no answer came
    const std::string& body() const;   // also what came with a bad status

private:
    friend class Http;
    struct Transfer;
    std::unique_ptr<Transfer> _transfer;
};

// A non-blocking HTTP client on libcurl's multi interface: any number of concurrent requests, on the main thread.
// Nothing in here waits or calls back: requests move on in `update`, and their owners poll them.
//
// A redirect is followed with everything the request carries as long as it stays with the same server.
// Another server is asked with a plain GET, and never gets the headers or the body.
class Http {
public:
    Http();
    ~Http();
    Http(const Http&) = delete;
    Http& operator=(const Http&) = delete;

    HttpCall start(HttpRequest request);

    // Once a frame. Programs without frames may wait here until something happens.
    void update(std::chrono::milliseconds wait = {});
    bool isBusy() const { return !_running.empty(); }  // a request is on its way

    // As if the device had lost its network: the requests under way fail, and so does every new one.
    void setOffline(bool isOffline);
    bool isOffline() const { return _isOffline; }

    // Fault injection: if set, it is asked once for every request.
    std::function<HttpMishap(const HttpRequest&)> mishapOf;

private:
    friend struct HttpCall::Transfer;
    void failAll(const char* error);

    void* _multi;
    bool _isOffline = false;
    std::vector<HttpCall::Transfer*> _running;
};

// Whether a server's address stands for this machine itself, which no network has to be there for.
bool isOnThisMachine(const std::string& address);

// The first IPv4 address that this machine's own name stands for; empty when there is none.
std::string ownAddress();

}  // namespace platform
