#pragma once
#include "engine/core/Json.h"
#include "localserver/Answers.h"

// The last message of the local server's answer to a player's request; none when it has nothing to tell.
inline Value AskFor(Value& player, const SampleContent& content, const std::string& path, const Value& fields = ValueMap())
{
    Request request;
    request.path = path;
    request.body = Json::Write(fields);
    Call call(request, player, content);
    FindAnswer("POST", path)->Run(call);
    return call.messages.empty() ? Value() : call.messages.back();
}
