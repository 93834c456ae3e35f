#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"

#include <optional>
#include <string>

// A screen that the makers describe in JSON: colours, pictures, texts, buttons and rows of them.
struct SchemaElement {
    enum class Kind { Background, Image, Text, Button, HorizontalLayout } kind;
    // Each only if the schema says it.
    std::optional<Vector2> anchorMin, anchorMax, pivot;
    std::optional<Color> color;
    std::string text;     // of a text; the file of an image; the address that a button opens
    std::string id;       // of a button
    bool flag = true;     // an image keeps its aspect; a button closes only
    Vector2 size{12, 50}; // of a button; smallest and largest letters of a text
    bool controlsWidth = false, controlsHeight = true, expandsWidth = false, expandsHeight = true;
    List<float> padding; // left, right, top, bottom
    int spacing = 0;
    List<SchemaElement> elements; // of buttons and rows
};

struct Schema {
    struct Resource {
        std::string key, address;
    };
    std::string id, context;
    List<SchemaElement> elements;
    List<Resource> resources;

    // What cannot be read is left out, with a word in the log; so is what only later versions know.
    static Schema Read(const std::string& id, const std::string& text);
};
