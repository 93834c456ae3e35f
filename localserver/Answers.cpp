#include "localserver/Answers.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"

#include <map>

using AnswersByRequest = std::map<std::string, const Answer*>;

static std::vector<Answers>& Features()
{
    static std::vector<Answers> features; // made by whoever comes first
    return features;
}

bool AddAnswers(Answers feature)
{
    Features().push_back(feature);
    return true;
}

static AnswersByRequest CollectAnswers()
{
    AnswersByRequest all;
    for (const Answers& feature : Features()) {
        for (const Answer& answer : feature) {
            const std::string request = answer.request;
            const size_t path = request.find(' ') + 1;
            all[request.substr(0, path) + TidyPath(request.substr(path))] = &answer;
        }
    }
    return all;
}

static const AnswersByRequest& AllAnswers()
{
    static const AnswersByRequest all = CollectAnswers();
    return all;
}

std::vector<std::string> AnsweredPosts()
{
    std::vector<std::string> paths;
    for (const auto& [request, answer] : AllAnswers())
        if (request.starts_with("POST ")) paths.push_back(request.substr(5));
    return paths;
}

const Answer* FindAnswer(const std::string& method, const std::string& path)
{
    const AnswersByRequest& all = AllAnswers();
    static constexpr Answer kNoMessages = {"", ""};

    const std::string request = (method == "HEAD" ? "GET" : method) + " " + path;
    if (const auto exact = all.find(request); exact != all.end()) return exact->second;
    for (size_t slash = request.rfind('/'); slash != request.npos && slash > 0; slash = request.rfind('/', slash - 1))
        if (const auto wide = all.find(request.substr(0, slash + 1) + "*"); wide != all.end()) return wide->second;
    return method == "POST" && IsUnansweredRequest(path) ? &kNoMessages : nullptr;
}

void Answer::Run(Call& call) const
{
    if (const auto* function = std::get_if<void (*)(Call&)>(&reply)) return (*function)(call);
    const std::string text = std::get<const char*>(reply);
    if (text.starts_with('!')) call.reply.body = text.substr(1);
    else call.messages = Json::Parse("[" + text + "]").List();
}

std::string NewId()
{
    constexpr std::string_view kDigits = "0123456789abcdefghijklmnopqrstuvwxyz";
    constexpr size_t kLength = 16;
    std::string id;
    while (id.size() < kLength) id += kDigits[size_t(Random::Below(int(kDigits.size())))];
    return id;
}

std::string ContentUrl(const Call& call, const std::string& path)
{
    const std::string host = call.request.headers["Host"];
    return "http://localhost" + host.substr(std::min(host.find(':'), host.size())) + "/content/" + path;
}
