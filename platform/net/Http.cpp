/*
 * Runs HTTP requests side by side on one libcurl multi handle. Http::start checks a request, asks
 * for a mishap and hands the transfer to libcurl; update moves the transfers on and passes each
 * finished one to its end, which either sends it again to a redirect's target or settles its
 * outcome. The HttpCall owns the transfer, while Http keeps a plain pointer to it in _running. So
 * finish has to take it out of both the multi handle and that list before it is destroyed.
 */
#include "platform/net/Http.h"

#include <algorithm>
#include <arpa/inet.h>
#include <array>
#include <curl/curl.h>
#include <netdb.h>
#include <string_view>
#include <unistd.h>

namespace platform {

HttpForm& HttpForm::add(std::string name, std::string value) {
    _fields.emplace_back(std::move(name), std::move(value));
    return *this;
}

// Goes byte by byte, so a character of several UTF-8 bytes becomes several escapes: "é" gives
// "%C3%A9".
std::string percentEncoded(std::string_view text, std::string_view blank) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string out;
    // Unsigned, because a negative char would give an index outside of the digits.
    for (unsigned char c : text) {
        bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        if (letter || c == '-' || c == '_' || c == '.' || c == '*')
            out += char(c);
        else if (c == ' ')
            out += blank;
        else
            out.append({'%', digits[c >> 4], digits[c & 15]});
    }
    return out;
}

// The fields a = "1" and b = "x y" give "a=1&b=x+y". Even an empty field adds its "=", so the text
// is empty only before the first one.
std::string HttpForm::encoded() const {
    std::string out;
    for (const auto& [name, value] : _fields) {
        if (!out.empty()) out += '&';
        out += percentEncoded(name, "+") + '=' + percentEncoded(value, "+");
    }
    return out;
}

HttpRequest HttpRequest::post(std::string url, const HttpForm& form) {
    return {.url = std::move(url),
            .method = "POST",
            .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
            .body = form.encoded()};
}

// ---------------------------------------------------------------------------------------------------

namespace {

constexpr const char* noNetwork = "there is no network";
constexpr int mostRedirects = 8;
constexpr long slowest = 16;  // bytes a second; below it a transfer counts as stalled

struct FreeUrl {
    void operator()(CURLU* url) const { curl_url_cleanup(url); }
};
// Text from curl_url_get belongs to libcurl's allocator and has to go back through curl_free.
struct FreeText {
    void operator()(char* text) const { curl_free(text); }
};

// Empty for what is no address.
std::string partOf(const std::string& address, CURLUPart part) {
    std::unique_ptr<CURLU, FreeUrl> url(curl_url());
    char* text = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), CURLU_GUESS_SCHEME) != CURLUE_OK ||
        curl_url_get(url.get(), part, &text, CURLU_DEFAULT_PORT) != CURLUE_OK)
        return {};
    std::string result = std::unique_ptr<char, FreeText>(text).get();
    // Scheme and host mean the same in either case, so they are compared in lower case.
    std::ranges::transform(result, result.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return result;
}

bool isSameServer(const std::string& one, const std::string& other) {
    return std::ranges::all_of(std::array{CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}, [&](CURLUPart part) {
        std::string value = partOf(one, part);
        return !value.empty() && value == partOf(other, part);
    });
}

}  // namespace

struct HttpCall::Transfer {
    Http* http = nullptr;  // null once the request is done
    HttpRequest request;
    HttpMishap mishap;
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr;
    // libcurl writes its messages here while the transfer runs, so the buffer has to live as long
    // as the handle.
    char message[CURL_ERROR_SIZE] = "";
    int redirects = 0;
    int status = 0;
    std::string body;
    std::string error;

    // The handle goes before the header list, because it still points to the list. Destroying a
    // call whose request is under way cancels it here.
    ~Transfer() {
        finish();
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    // May run twice, at the end of the request and again in the destructor; the null pointer turns
    // the second run into nothing.
    void finish() {
        if (!http) return;
        curl_multi_remove_handle(http->_multi, easy);
        std::erase(http->_running, this);
        http = nullptr;
    }

    void send();
    void end(int result);
    bool redirect();
    static std::size_t take(char* data, std::size_t size, std::size_t count, void* transfer);
};

// Serves the first attempt and each redirect, so it builds every option anew from the request.
// libcurl copies the address but keeps bare pointers to the header list, the body and the error
// buffer. They are members for that reason, and must not change while the transfer runs.
void HttpCall::Transfer::send() {
    curl_easy_reset(easy);
    // Freed after the reset, when the handle no longer refers to the old list.
    curl_slist_free_all(headers);
    headers = curl_slist_append(nullptr, "Expect:");  // small bodies need no permission first
    // libcurl takes "X-Tag:" as an order to leave that header out; "X-Tag;" sends it with an empty
    // value.
    for (const auto& [name, value] : request.headers)
        headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());

    // curl_easy_setopt is variadic and converts nothing, so each value needs the exact type that
    // its option reads: hence 1L, long(...) and curl_off_t(...).
    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, request.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_HTTPHEADER, headers);
    if (isOnThisMachine(request.url)) set(CURLOPT_PROXY, "");  // a company's proxy doesn't know it
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // giving up while a name is looked up must not wait for the answer
    set(CURLOPT_CONNECTTIMEOUT, long(request.connectSeconds));
    set(CURLOPT_LOW_SPEED_LIMIT, slowest);
    set(CURLOPT_LOW_SPEED_TIME, long(request.stallSeconds));
    set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(request.largest));  // refuses what is announced as too large
    set(CURLOPT_ERRORBUFFER, message);
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_WRITEFUNCTION, &Transfer::take);
    set(CURLOPT_WRITEDATA, this);
    // When a connection that was kept closes unanswered, libcurl sends the request again, and it may arrive twice.
    if (request.method == "POST") set(CURLOPT_FRESH_CONNECT, 1L), set(CURLOPT_FORBID_REUSE, 1L);
    if (request.method == "HEAD") {
        set(CURLOPT_NOBODY, 1L);
    } else if (request.method != "GET" || !request.body.empty()) {
        // POST and PUT announce a length even when the body is empty, while a DELETE without a
        // body sends none. Setting the fields alone would make the request a POST, so the method's
        // own name is set as well.
        if (!request.body.empty() || request.method == "POST" || request.method == "PUT") {
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            set(CURLOPT_POSTFIELDS, request.body.c_str());
        }
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
    curl_multi_add_handle(http->_multi, easy);
}

// libcurl hands over each piece of the body here. Returning another number than it offered makes
// it abort the transfer; the error set here then stays, because end only fills an empty one.
std::size_t HttpCall::Transfer::take(char* data, std::size_t size, std::size_t count, void* transfer) {
    auto& self = *static_cast<Transfer*>(transfer);
    // Subtracting avoids an overflowing sum, and can't wrap since the body never grows past the
    // limit. With a limit of 100 and 90 bytes held, 10 more pass and 11 fail. These are unpacked
    // bytes, which the announced size doesn't tell.
    if (size * count > self.request.largest - self.body.size()) {
        self.error = "the answer is larger than " + std::to_string(self.request.largest) + " bytes";
        return 0;
    }
    self.body.append(data, size * count);
    return size * count;
}

// The first reason wins: one from take or redirect, then libcurl's, then a bad status. Only a
// mishap that loses the answer replaces what is there.
void HttpCall::Transfer::end(int result) {
    long code = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
    status = int(code);
    // After a followed redirect the transfer is under way again and must not be finished.
    // Otherwise the 3xx answer is the outcome, with an error if redirect has set one.
    if (result == CURLE_OK && status >= 300 && status < 400 && redirect()) return;
    if (result != CURLE_OK && error.empty()) error = *message ? message : curl_easy_strerror(CURLcode(result));
    if (error.empty() && status >= 400 && !request.anyStatus) error = "the server answered " + std::to_string(status);
    if (mishap.losesAnswer) error = noNetwork;
    if (mishap.spoil) mishap.spoil(body);
    finish();
}

// Goes where the answer points; false when it doesn't, or when nobody should go there.
bool HttpCall::Transfer::redirect() {
    char* target = nullptr;
    curl_easy_getinfo(easy, CURLINFO_REDIRECT_URL, &target);
    if (!target || status == 304) return false;
    // Copied, because the text belongs to the handle, which send resets.
    std::string next = target;
    // The eighth redirect is still followed, the ninth fails.
    if (++redirects > mostRedirects) {
        error = "the server redirects without end";
        return false;
    }
    // A 303 turns everything but HEAD into a GET; 300 to 302 do so only with a POST; 307 and 308
    // keep method and body. So after a 302 a POST goes on as a GET, but a PUT stays a PUT.
    if ((status == 303 && request.method != "HEAD") || (status < 303 && request.method == "POST")) {
        request.method = "GET";
        request.body.clear();
    }
    // Has to come after the change of method: a POST answered with 303 is a GET by now and may go
    // to another server, while one answered with 307 fails here.
    if (!isSameServer(next, request.url)) {
        if (request.method != "GET" && request.method != "HEAD") {
            error = "the server redirects what was sent to another server";
            return false;
        }
        request.headers.clear();
        request.body.clear();
    }
    // The handle has to leave the multi handle before send can add it again. The transfer stays in
    // _running throughout.
    curl_multi_remove_handle(http->_multi, easy);
    request.url = std::move(next);
    // What came with the redirect would otherwise stand before the real answer and count towards
    // its limit.
    body.clear();
    send();
    return true;
}

// Defaulted here, where Transfer is complete, because the unique_ptr has to be able to destroy it.
HttpCall::HttpCall() = default;
HttpCall::HttpCall(HttpCall&&) noexcept = default;
HttpCall& HttpCall::operator=(HttpCall&&) noexcept = default;
HttpCall::~HttpCall() = default;

// A call without a transfer counts as done. A late mishap is asked only once the transfer itself
// is over, and again each time until it gives way.
bool HttpCall::done() const {
    if (!_transfer) return true;
    return !_transfer->http && !(_transfer->mishap.isLate && _transfer->mishap.isLate());
}
// Stays empty until the call is done, so failed() can't be true before that. status and body don't
// wait for it: a body may still be growing.
const std::string& HttpCall::error() const {
    static const std::string none;
    return done() && _transfer ? _transfer->error : none;
}
int HttpCall::status() const { return _transfer ? _transfer->status : 0; }
const std::string& HttpCall::body() const {
    static const std::string none;
    return _transfer ? _transfer->body : none;
}

// ---------------------------------------------------------------------------------------------------

Http::Http() {
    // A function's static is set up once, however many clients are made.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)ready;
    _multi = curl_multi_init();
}

// Failing the rest empties the multi handle before its cleanup and clears each transfer's pointer
// to this object, so calls may outlive the client.
Http::~Http() {
    failAll("the program ended the request");
    curl_multi_cleanup(_multi);
}

void Http::setOffline(bool isOffline) {
    _isOffline = isOffline;
    if (isOffline) failAll(noNetwork);
}

void Http::failAll(const char* error) {
    // finish erases the entry from _running, which is what ends this loop.
    while (!_running.empty()) {
        _running.back()->error = error;
        _running.back()->finish();
    }
}

// The transfer lives on the heap, so the pointers to it in _running and in the libcurl handle hold
// when the call is moved. Each early return leaves its http null, and the call is done at once
// unless a mishap makes it late.
HttpCall Http::start(HttpRequest request) {
    HttpCall call;
    call._transfer = std::make_unique<HttpCall::Transfer>();
    HttpCall::Transfer& transfer = *call._transfer;
    transfer.request = std::move(request);

    // A line break would let a value add headers of its own.
    auto breaks = [](const std::string& text) {
        // The length of 3 keeps the zero character in the set, which would otherwise end before
        // it.
        return text.find_first_of(std::string_view("\r\n\0", 3)) != text.npos;
    };
    bool broken = breaks(transfer.request.method) || breaks(transfer.request.url);
    for (const auto& [name, value] : transfer.request.headers) broken = broken || breaks(name) || breaks(value);
    if (broken || _isOffline) {
        transfer.error = _isOffline ? noNetwork : "the request's address or headers hold a line break";
        return call;
    }

    if (mishapOf) transfer.mishap = mishapOf(transfer.request);
    if (transfer.mishap.losesRequest) {
        transfer.error = noNetwork;
        return call;
    }
    // end never runs for such an answer, so losesAnswer and spoil have no effect on it; isLate
    // still has.
    if (transfer.mishap.answer) {
        transfer.status = 200;
        transfer.body = *transfer.mishap.answer;
        return call;
    }

    // Set before send, which reaches the multi handle through it.
    transfer.http = this;
    _running.push_back(&transfer);
    transfer.send();
    int running = 0;
    curl_multi_perform(_multi, &running);  // on its way before the frame ends
    return call;
}

void Http::update(std::chrono::milliseconds wait) {
    if (_running.empty()) return;
    // Returns early as soon as a connection has something to do.
    if (wait.count() > 0) curl_multi_poll(_multi, nullptr, 0, int(wait.count()), nullptr);
    int count = 0;
    curl_multi_perform(_multi, &count);
    while (CURLMsg* message = curl_multi_info_read(_multi, &count)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURLcode result = message->data.result;  // the message is gone with its handle
        HttpCall::Transfer* transfer = nullptr;
        // send stored this pointer in the handle. A redirect puts the handle back during end, and
        // it moves on with the next perform.
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->end(result);
    }
}

bool isOnThisMachine(const std::string& address) {
    const std::string host = partOf(address, CURLUPART_HOST);
    // libcurl gives an IPv6 host with its brackets.
    if (host == "localhost" || host == "[::1]") return true;
    in_addr number{};  // a name may begin like a number: 127.example.org
    return host.starts_with("127.") && inet_pton(AF_INET, host.c_str(), &number) == 1;
}

std::string ownAddress() {
    char name[256] = "";
    // One byte less than the zeroed buffer holds, so that a name cut short still ends in a zero.
    if (gethostname(name, sizeof name - 1) != 0) return {};
    addrinfo hints{};
    // Asking for IPv4 alone is what allows the cast to sockaddr_in below.
    hints.ai_family = AF_INET;
    addrinfo* found = nullptr;
    if (getaddrinfo(name, nullptr, &hints, &found) != 0) return {};
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, text, sizeof text);
    freeaddrinfo(found);
    return text;
}

}  // namespace platform
