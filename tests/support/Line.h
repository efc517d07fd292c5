#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/net/Http.h"

// The connection between a game and its server: it notes every request, and fails as a test tells it to.
// An operation is a request's "cmd_id", its path behind "/api/", or "GET" and the end of a document's address.
class Line {
public:
    enum class Cut { None, Request, Reply };  // what is lost

    struct Request {
        std::string operation;
        std::string address;
        std::string form;

        bool holds(std::string_view text) const;           // in its address or its form
        std::string field(const std::string& name) const;  // as it travels; empty without one
    };

    void carry(platform::Http& http);  // from now on; the line has to outlive it

    // For the next request that holds this text.
    void befall(std::string text, platform::HttpMishap mishap);

    // Each holds for the next request whose operation begins so.
    void cut(std::string operation, Cut what = Cut::Request);
    void answer(std::string operation, std::string text);                // in the server's place
    void edit(std::string operation, std::string from, std::string to);  // the server's reply; edits add up

    std::function<Cut()> weather;  // asked for every other request

    // What the game has sent since the last look, whether it arrived or not. What is taken has no pictures.
    const std::vector<Request>& requests() const { return _requests; }
    std::vector<Request> takeRequests();
    std::vector<std::string> takeOperations();
    int requestsSoFar() const { return _count; }

private:
    struct Fault {
        std::string operation;
        platform::HttpMishap mishap;
        std::string text = {};
    };

    platform::HttpMishap mishapOf(const Request& request);

    std::vector<Fault> _faults;
    std::vector<Request> _requests;
    int _count = 0;
};
