#pragma once
#include "engine/core/ClassInfo.h"

// The fixed argument of a bound call: a number, a text, a member of an enumeration by its name, or none.
struct BoundArgument {
    Any value;
    void ReadField(const Value& from, FieldReader& reader);
};

// A call that a template binds to a button, a clip or another event: `{"target": "Panel", "operation": "OnClickBuy"}`.
// The component on the target that knows the operation is found by itself, unless the path names one ("Panel:Shop").
struct BoundCall {
    RECORD(BoundCall)
    Ref<Object> target;
    std::string operation;
    BoundArgument argument;
    bool enabled = true;

    void ReadField(const Value& from, FieldReader& reader);

    // `given` reaches operations with an argument where the template fixes none: the value of a slider, the text of a field.
    void Run(const Any& given = {}) const;
};
void RunAll(const List<BoundCall>& calls, const Any& given = {});
