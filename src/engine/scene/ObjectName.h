#pragma once
#include "engine/core/Forward.h"
#include <cstdint>
#include <string>
#include <string_view>

// A name that objects share. It lists those of its objects that stand in scenes, oldest first.
struct ObjectName {
    const std::string text;
    SceneObject* first = nullptr;
    SceneObject* last = nullptr;
    ObjectName* ofCopies = nullptr; // the text + "(Clone)"
    uint32_t uses = 0;

    static ObjectName* Find(std::string_view text); // none when no object is called so
    static ObjectName& Use(std::string_view text);
    ObjectName& Use();
    ObjectName& UseForCopy();
    void Drop();
};
