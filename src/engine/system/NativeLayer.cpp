#include "engine/system/NativeLayer.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Reset.h"
#include "engine/scene/Find.h"
#include "engine/scene/SendMessage.h"
#include "engine/system/Frame.h"

#include <optional>

namespace {
struct Message {
    std::string object, operation;
    std::optional<std::string> text;
};
List<Message> messages;
const OnReload reset([] { messages.clear(); });

using Answers = Map<std::string, NativeLayer::Answer>;
Answers replaced;
Answers& Registered()
{
    static Answers answers;
    return answers;
}

std::string Name(std::string_view theClass, std::string_view method) { return std::string(theClass) + "." + std::string(method); }

// An answer may lead to the next call, as when one service is started after another: those answers need not wait for a frame each.
void Deliver()
{
    constexpr int kMostInARow = 10;
    List<Message> early; // their object is not there yet
    for (int row = 0; row < kMostInARow && !messages.empty(); row++) {
        List<Message> waiting;
        waiting.swap(messages);
        for (Message& message : waiting) {
            Ref<SceneObject> object = FindObject(message.object);
            if (!object) early.Add(std::move(message));
            else Guarded(message.operation, [&] { SendMessage(object, message.operation, message.text ? Any(*message.text) : Any()); });
        }
    }
    for (Message& message : messages) early.Add(std::move(message));
    messages = std::move(early);
}
const bool hooked = OnStep(FrameStep::System, Deliver);
}

Value NativeLayer::Call(std::string_view theClass, std::string_view method, const ValueList& arguments)
{
    const std::string name = Name(theClass, method), any = Name(theClass, "*");
    LogInfo("native " + name); // arguments may be secret
    for (const std::string& key : {name, any})
        for (Answers* answers : {&replaced, &Registered()})
            if (const Answer* answer = answers->Find(key)) return (*answer)(arguments);
    throw NativeError("no native " + name);
}

Value NativeLayer::Field(std::string_view theClass, std::string_view field) { return Call(theClass, field); }

void NativeLayer::Send(std::string_view object, std::string_view operation)
{
    messages.Add({std::string(object), std::string(operation), std::nullopt});
}

void NativeLayer::Send(std::string_view object, std::string_view operation, std::string_view text)
{
    messages.Add({std::string(object), std::string(operation), std::string(text)});
}

bool NativeLayer::On(std::string_view theClass, std::string_view method, Answer answer)
{
    Registered().Set(Name(theClass, method), std::move(answer));
    return true;
}

void NativeLayer::Replace(std::string_view theClass, std::string_view method, Answer answer)
{
    replaced.Set(Name(theClass, method), std::move(answer));
}

void NativeLayer::Reset()
{
    replaced.clear();
    messages.clear();
}
