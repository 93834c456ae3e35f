#include "localserver/Request.h"

#include "engine/core/Text.h"
#include "engine/core/Uri.h"

std::string Fields::operator[](std::string_view name) const
{
    for (const auto& [key, value] : *this)
        if (EqualIgnoringCase(key, name)) return value;
    return "";
}

bool Fields::Has(std::string_view name) const
{
    for (const auto& field : *this)
        if (EqualIgnoringCase(field.first, name)) return true;
    return false;
}

Fields Fields::FromUrlEncoded(std::string_view text)
{
    Fields fields;
    while (!text.empty()) {
        std::string_view field = text.substr(0, text.find('&'));
        text.remove_prefix(std::min(text.size(), field.size() + 1));
        size_t mark = std::min(field.find('='), field.size());
        std::string value(field.substr(std::min(mark + 1, field.size())));
        for (char& c : value)
            if (c == '+') c = ' ';
        if (!field.empty()) fields.emplace_back(UnescapeUri(field.substr(0, mark)), UnescapeUri(value));
    }
    return fields;
}

std::string TidyPath(std::string_view target)
{
    std::string path;
    for (char c : target.substr(0, target.find('?')))
        if (c != '/' || (!path.empty() && path.back() != '/')) path += c;
    if (path.ends_with('/')) path.pop_back();
    return path;
}

Request Request::Read(std::string method, std::string_view target, Fields headers, std::string body)
{
    Request request{.method = std::move(method), .path = TidyPath(target), .body = std::move(body), .headers = std::move(headers)};
    if (const size_t mark = target.find('?'); mark != target.npos) request.query = Fields::FromUrlEncoded(target.substr(mark + 1));
    const bool isForm = request.headers["Content-Type"].starts_with("application/x-www-form-urlencoded");
    if (isForm) request.form = Fields::FromUrlEncoded(request.body);
    return request;
}

std::vector<std::string> Request::Segments() const
{
    std::vector<std::string> segments;
    for (const std::string& segment : Split(path, '/')) segments.push_back(UnescapeUri(segment));
    return segments;
}

std::optional<ByteRange> ByteRange::Read(std::string_view header, size_t size)
{
    constexpr std::string_view kUnit = "bytes=";
    const size_t dash = header.find('-');
    if (!header.starts_with(kUnit) || dash == header.npos || size == 0) return std::nullopt;
    const std::string from(header.substr(kUnit.size(), dash - kUnit.size())), to(header.substr(dash + 1));
    const auto number = [](const std::string& digits) { return size_t(std::strtoull(digits.c_str(), nullptr, 10)); };

    ByteRange range{.first = from.empty() ? size - std::min(size, number(to)) : number(from), .last = size - 1};
    if (!from.empty() && !to.empty()) range.last = std::min(range.last, number(to));
    return range.first <= range.last ? std::optional(range) : std::nullopt;
}
