#include "server/host/HttpServer.h"

#define BOOST_ASIO_DISABLE_FENCED_BLOCK  // one thread needs no fences, and the thread sanitizer knows none
#include <algorithm>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/read.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/http/write.hpp>
#include <chrono>
#include <deque>
#include <fcntl.h>
#include <system_error>
#include <thread>

namespace server {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using std::chrono_literals::operator""s;

constexpr std::uint32_t longestHead = 64 << 10;
constexpr std::size_t mostConnections = 256;

// Keeps the beginning of a body. The rest is read all the same: who is cut off while he sends gets no answer.
struct CutBody {
    struct value_type {
        std::string bytes;
        std::size_t kept = 0;
    };

    class reader {
    public:
        reader(auto& /*head*/, value_type& body) : _body(body) {}
        void init(const boost::optional<std::uint64_t>& /*length*/, beast::error_code& error) { error = {}; }
        std::size_t put(const asio::const_buffer& part, beast::error_code& error) {
            error = {};
            _body.bytes.append(static_cast<const char*>(part.data()),
                               std::min(part.size(), _body.kept - _body.bytes.size()));
            return part.size();
        }
        void finish(beast::error_code& error) { error = {}; }

    private:
        value_type& _body;
    };
};

using Request = http::request<CutBody>;
using Response = http::response<http::string_body>;

std::optional<HttpServer::Content> contentFor(const Request& request, const HttpServer::Handlers& handlers) {
    const std::string_view target = request.target();
    const std::string path(target.substr(0, target.find('?')));
    if (request.method() == http::verb::get) return handlers.get(path);
    if (request.method() == http::verb::post) return handlers.post(path, request.body().bytes);
    return std::nullopt;
}

Response answer(const Request& request, const HttpServer::Handlers& handlers) {
    Response response(http::status::not_found, 11);
    response.keep_alive(false);
    // Browsers name the page that sends a form, and the game is none: no page may play in a player's place.
    if (request.count(http::field::origin) > 0) {
        response.result(http::status::forbidden);
    } else if (auto content = contentFor(request, handlers)) {
        response.result(http::status::ok);
        response.set(http::field::content_type, content->type);
        response.body() = std::move(content->bytes);
    }
    response.prepare_payload();
    return response;
}

tcp::acceptor listenOn(asio::io_context& io, int port) {
    try {
        tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), std::uint16_t(port)});
        fcntl(acceptor.native_handle(), F_SETFD, FD_CLOEXEC);  // a browser that the game opens would hold the port
        return acceptor;
    } catch (const boost::system::system_error& error) {
        throw std::system_error(error.code(), "127.0.0.1:" + std::to_string(port));
    }
}

}  // namespace

// One thread for all connections, each a coroutine: who sends nothing, or slowly, keeps nobody waiting.
class HttpServer::Listener {
public:
    explicit Listener(int port)
        : _acceptor(listenOn(_io, port)),
          _url("http://127.0.0.1:" + std::to_string(_acceptor.local_endpoint().port())) {}

    ~Listener() {
        _io.stop();
        if (_thread.joinable()) _thread.join();
    }

    const std::string& url() const { return _url; }

    void start(const HttpServer::Handlers& handlers) {
        _handlers = handlers;
        asio::co_spawn(_io, accept(), asio::detached);
        _thread = std::thread([this] {
            _io.run();
            _acceptor.close();
            _io.restart();
            // Answers what has arrived. Who goes on sending isn't waited for.
            const auto end = std::chrono::steady_clock::now() + 1s;
            while (_io.poll_one() > 0 && std::chrono::steady_clock::now() < end) {
            }
        });
    }

private:
    asio::awaitable<void> accept() {
        for (;;) {
            beast::error_code error;
            tcp::socket socket = co_await _acceptor.async_accept(asio::redirect_error(asio::use_awaitable, error));
            if (error) {  // the process has too many files open
                asio::steady_timer pause(_io, 1s);
                co_await pause.async_wait(asio::use_awaitable);
                continue;
            }
            const auto stream = std::make_shared<beast::tcp_stream>(std::move(socket));
            asio::co_spawn(_io, serve(stream), asio::detached);
            makeRoomFor(stream);
        }
    }

    // Whoever opens connections without end would leave the game no file to open. The oldest one goes.
    void makeRoomFor(const std::shared_ptr<beast::tcp_stream>& stream) {
        _connections.push_back(stream);
        if (_connections.size() <= mostConnections) return;
        if (const auto oldest = _connections.front().lock()) oldest->close();
        _connections.pop_front();
    }

    // An exception ends the connection: it was closed, was too slow, or sent what is no request.
    asio::awaitable<void> serve(std::shared_ptr<beast::tcp_stream> stream) {
        // The stream's own limit holds for each read, and never ends one that finds bytes waiting.
        asio::steady_timer limit(_io, _handlers.patience);
        limit.async_wait([stream](beast::error_code error) {
            if (!error) stream->close();
        });
        http::request_parser<CutBody> parser;
        parser.header_limit(longestHead);
        parser.body_limit(boost::none);
        parser.get().body().kept = _handlers.keptOfBody;
        beast::flat_buffer buffer(longestHead);  // each chunk of a body has a head too, and the last one fields
        co_await http::async_read(*stream, buffer, parser, asio::use_awaitable);

        Response response = answer(parser.get(), _handlers);
        co_await http::async_write(*stream, response, asio::use_awaitable);
    }

    asio::io_context _io{1};
    tcp::acceptor _acceptor;
    const std::string _url;
    HttpServer::Handlers _handlers;
    std::deque<std::weak_ptr<beast::tcp_stream>> _connections;  // the last ones, and whether they still are
    std::thread _thread;
};

HttpServer::HttpServer(int port) : _listener(std::make_unique<Listener>(port)) {}
HttpServer::~HttpServer() = default;

const std::string& HttpServer::url() const { return _listener->url(); }
void HttpServer::start(const Handlers& handlers) { _listener->start(handlers); }

}  // namespace server
