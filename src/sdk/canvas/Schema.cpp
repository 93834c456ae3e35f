#include "sdk/canvas/Schema.h"

#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "sdk/core/QVLogger.h"
#include "sdk/NorvanePlatform.h"

#include <charconv>
#include <cmath>

static constexpr int kDeepest = 16;
static constexpr size_t kLongest = 1 << 20; // bytes
static constexpr float kLargestLetters = 500;

// ---- Parts of an element. Numbers stand there as texts.

static float Number(const Value& value)
{
    const std::string text = value.To<std::string>();
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::isfinite(number) ? number : 0;
}

static List<float> Numbers(const Value& record, std::string_view key)
{
    List<float> numbers;
    if (const Value* list = record.Find(key); list && list->IsList())
        for (const Value& one : list->List()) numbers.Add(Number(one));
    return numbers;
}

static std::string TextOf(const Value& record, std::string_view key)
{
    const Value* value = record.Find(key);
    return value ? value->To<std::string>() : "";
}

static std::optional<Color> ReadColor(const std::string& text)
{
    static constexpr struct {
        const char *name, *color;
    } kNames[] = {{"black", "#000000"}, {"white", "#FFFFFF"}, {"red", "#FF0000"}, {"green", "#008000"}, {"blue", "#0000FF"},
        {"yellow", "#FFFF00"}, {"orange", "#FFA500"}, {"purple", "#800080"}, {"grey", "#808080"}, {"gray", "#808080"}, {"cyan", "#00FFFF"},
        {"aqua", "#00FFFF"}, {"magenta", "#FF00FF"}, {"fuchsia", "#FF00FF"}, {"lime", "#00FF00"}, {"maroon", "#800000"},
        {"navy", "#000080"}, {"olive", "#808000"}, {"silver", "#C0C0C0"}, {"teal", "#008080"}, {"brown", "#A52A2A"},
        {"darkblue", "#0000A0"}, {"lightblue", "#ADD8E6"}};
    std::string digits = text;
    for (const auto& [name, color] : kNames)
        if (ToLower(text) == name) digits = color;
    if (!digits.starts_with('#')) return {};
    if (digits.size() == 4 || digits.size() == 5) { // each digit stands for two
        std::string full = "#";
        for (const char digit : digits.substr(1)) full += {digit, digit};
        digits = full;
    }
    Color color;
    return Color::TryParse(digits, color) ? std::optional(color) : std::nullopt;
}

static void ReadPlace(const Value& record, SchemaElement& element)
{
    const Value* transform = record.Find("transform");
    if (!transform || !transform->IsMap()) return;
    if (const List<float> anchors = Numbers(*transform, "anchors"); anchors.size() == 4) {
        element.anchorMin = {anchors[0], anchors[1]};
        element.anchorMax = {anchors[2], anchors[3]};
    }
    if (const List<float> pivot = Numbers(*transform, "pivot"); pivot.size() == 2) element.pivot = {pivot[0], pivot[1]};
}

static void ReadPair(const Value& record, std::string_view key, bool& first, bool& second)
{
    const Value* pair = record.Find(key);
    if (!pair || !pair->IsList() || pair->size() != 2) return;
    first = (*pair)[0].To<bool>();
    second = (*pair)[1].To<bool>();
}

// ---- Elements

static void ReadElements(const Value* list, List<SchemaElement>& into, int depth);

static void ReadElement(const Value& wrapped, List<SchemaElement>& into, int depth)
{
    using Kind = SchemaElement::Kind;
    static constexpr const char* kKinds[] = {"background", "image", "text", "button", "horizontal_layout"};
    const auto name = std::ranges::find(kKinds, TextOf(wrapped, "type"));
    if (name == std::end(kKinds)) return; // of a later version
    const Value record = Json::Parse(TextOf(wrapped, "content"));
    if (!record.IsMap()) return QVLogger::LogWarning("[CANVAS] Invalid schema JSON: the content of a " + std::string(*name));

    SchemaElement element{.kind = Kind(name - kKinds)};
    ReadPlace(record, element);
    switch (element.kind) {
    case Kind::Background: element.color = ReadColor(TextOf(record, "color")); break;
    case Kind::Image:
        element.text = TextOf(record, "image");
        if (const Value* aspect = record.Find("aspect")) element.flag = aspect->To<bool>();
        break;
    case Kind::Text: {
        element.text = TextOf(record, "message");
        element.color = Color{0, 0, 0, 1};
        const Value* font = record.Find("font");
        if (!font || !font->IsMap()) break;
        if (const List<float> size = Numbers(*font, "size"); size.size() == 2)
            element.size = {std::clamp(size[0], 0.f, kLargestLetters), std::clamp(size[1], 0.f, kLargestLetters)};
        if (const auto color = ReadColor(TextOf(*font, "color"))) element.color = color;
        break;
    }
    case Kind::Button: {
        element.text = TextOf(record, "action");
        element.id = TextOf(record, "button_id");
        element.flag = ToLower(TextOf(record, "button_type")) == "close";
        const List<float> size = Numbers(record, "size");
        element.size = {size.size() > 0 ? size[0] : 0, size.size() > 1 ? size[1] : 0};
        break;
    }
    case Kind::HorizontalLayout:
        ReadPair(record, "child_size", element.controlsWidth, element.controlsHeight);
        ReadPair(record, "child_expand", element.expandsWidth, element.expandsHeight);
        element.padding = Numbers(record, "padding");
        if (const Value* spacing = record.Find("spacing")) element.spacing = ToInt(Number(*spacing));
        break;
    }
    if (element.kind >= Kind::Button) ReadElements(record.Find("elements"), element.elements, depth + 1);
    into.Add(std::move(element));
}

static void ReadElements(const Value* list, List<SchemaElement>& into, int depth)
{
    if (!list || !list->IsList()) return;
    if (depth > kDeepest) return QVLogger::LogWarning("[CANVAS] Invalid schema JSON: its elements lie too deep");
    for (const Value& wrapped : list->List()) {
        try {
            if (wrapped.IsMap()) ReadElement(wrapped, into, depth);
        } catch (const std::exception& error) {
            QVLogger::LogWarning(std::string("[CANVAS] Invalid schema JSON: ") + error.what());
        }
    }
}

// ---- Versions

// "1.0.0"; a part that is missing counts less than 0.
static List<int> ReadVersion(const std::string& text)
{
    List<int> version;
    for (const std::string& part : Split(text, '.')) {
        int number = -1;
        const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
        if (error != std::errc() || end != part.data() + part.size() || number < 0) throw FormatError("\"" + text + "\" is no version");
        version.Add(number);
    }
    if (version.size() < 2 || version.size() > 4) throw FormatError("\"" + text + "\" is no version");
    return version;
}

Schema Schema::Read(const std::string& id, const std::string& text)
{
    static const List<int> kKnown{1, 0, 0};
    Schema schema{.id = id};
    if (text.empty()) return schema;
    try {
        const Value root = Json::Parse(text, kLongest);
        if (!root.IsMap()) throw FormatError("no JSON");
        schema.context = TextOf(root, "schema_context");
        const Value* variants = root.Find("canvas");
        const Value* chosen = nullptr;
        List<int> best;
        if (variants && variants->IsList())
            for (const Value& variant : variants->List()) {
                const List<int> version = ReadVersion(TextOf(variant, "version"));
                if (version > kKnown || (chosen && version <= best)) continue;
                chosen = &variant;
                best = version;
            }
        if (!chosen) return schema;
        if (const Value* resources = chosen->Find("resources"); resources && resources->IsList())
            for (const Value& resource : resources->List())
                schema.resources.Add({TextOf(resource, "resource_key"), TextOf(resource, "uri")});
        ReadElements(chosen->Find("content"), schema.elements, 0);
    } catch (const std::exception& error) {
        QVLogger::LogWarning("[CANVAS] Invalid JSON schema:" + id + " " + error.what());
        NorvanePlatform::ReportException(error.what(), "[CANVAS] Invalid JSON schema:" + id);
    }
    return schema;
}
