#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Value.h"

#include <stdexcept>
#include <string>
#include <string_view>

// A native call that failed, or that nobody answers.
struct NativeError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The classes that a phone's own program puts beside the game. They are called by name and answer with messages to named
// objects. On a desktop, functions stand in for them; whoever needs such a class registers what it answers:
//     static const bool native = NativeLayer::On("com.maker.Permissions", "hasPermission", [](const ValueList&) { return true; });
class NativeLayer {
public:
    using Answer = Function<Value, const ValueList&>;

    // Throws NativeError when the call fails. An object in an answer is a map of what its getters give.
    static Value Call(std::string_view theClass, std::string_view method, const ValueList& arguments = {});
    static Value Field(std::string_view theClass, std::string_view field);

    // Calls an operation of the active object of that name, in a later frame, once there is such an object.
    static void Send(std::string_view object, std::string_view operation);
    static void Send(std::string_view object, std::string_view operation, std::string_view text);

    // "*" as the method answers all that have no answer of their own. A field is answered like a method without arguments.
    static bool On(std::string_view theClass, std::string_view method, Answer answer);
    // For a test: until Reset, instead of the registered answer.
    static void Replace(std::string_view theClass, std::string_view method, Answer answer);
    static void Reset();
};
