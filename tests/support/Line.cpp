#include "tests/support/Line.h"

#include <algorithm>
#include <utility>

namespace {

using platform::HttpMishap;

Line::Request requestOf(const platform::HttpRequest& sent) {
    Line::Request request{"", sent.url, sent.body};
    const std::size_t api = sent.url.find("/api/");
    if (sent.method == "GET")
        request.operation = "GET " + sent.url.substr(sent.url.rfind('/') + 1);
    else
        request.operation = api == sent.url.npos ? request.field("cmd_id") : sent.url.substr(api + 5);
    return request;
}

bool isForPicture(const Line::Request& request) { return request.operation.ends_with(".png"); }

HttpMishap losing(Line::Cut what) {
    return {.losesRequest = what == Line::Cut::Request, .losesAnswer = what == Line::Cut::Reply};
}

}  // namespace

bool Line::Request::holds(std::string_view text) const {
    return address.find(text) != text.npos || form.find(text) != text.npos;
}

std::string Line::Request::field(const std::string& name) const {
    const std::size_t at = ("&" + form).find("&" + name + "=");
    if (at == form.npos) return "";
    const std::size_t value = at + name.size() + 1;
    return form.substr(value, form.find('&', value) - value);
}

void Line::carry(platform::Http& http) {
    http.mishapOf = [this](const platform::HttpRequest& sent) { return mishapOf(requestOf(sent)); };
}

void Line::befall(std::string text, HttpMishap mishap) { _faults.push_back({"", std::move(mishap), std::move(text)}); }

void Line::cut(std::string operation, Cut what) { _faults.push_back({std::move(operation), losing(what)}); }

void Line::answer(std::string operation, std::string text) {
    _faults.push_back({std::move(operation), {.answer = std::move(text)}});
}

void Line::edit(std::string operation, std::string from, std::string to) {
    if (_faults.empty() || _faults.back().operation != operation) _faults.push_back({std::move(operation), {}});
    auto& spoil = _faults.back().mishap.spoil;
    spoil = [before = spoil, from, to](std::string& text) {
        if (before) before(text);
        for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
            text.replace(at, from.size(), to);
    };
}

std::vector<Line::Request> Line::takeRequests() {
    std::erase_if(_requests, isForPicture);
    return std::exchange(_requests, {});
}

std::vector<std::string> Line::takeOperations() {
    std::vector<std::string> operations;
    for (Request& request : takeRequests()) operations.push_back(std::move(request.operation));
    return operations;
}

HttpMishap Line::mishapOf(const Request& request) {
    ++_count;
    _requests.push_back(request);

    const auto meant = std::ranges::find_if(_faults, [&](const Fault& fault) {
        return request.operation.starts_with(fault.operation) && request.holds(fault.text);
    });
    if (meant == _faults.end()) return losing(weather && !isForPicture(request) ? weather() : Cut::None);
    HttpMishap mishap = std::move(meant->mishap);
    _faults.erase(meant);
    return mishap;
}
