#include "tests/support/Spoil.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"

static Value SpoilLeaf(const Value& value, Spoilt how)
{
    const bool isText = value.IsText(), isNumber = value.IsNumber();
    switch (how) {
    case Spoilt::Types: return isText ? Value(7) : isNumber ? Value("many") : Value(ValueList{value});
    case Spoilt::Huge: return isText ? Value(std::string(3000, 'W')) : isNumber ? Value(INT64_MAX) : value;
    case Spoilt::Negative: return isNumber ? Value(-1) : isText ? Value("../../-1") : value;
    case Spoilt::Empty: return isText ? Value("") : Value(0);
    case Spoilt::Nulls: return {};
    default: return value;
    }
}

static Value SpoilText(const Value& value, Spoilt how)
{
    const std::string& text = value.Text();
    if (!text.starts_with('{') && !text.starts_with('[')) return SpoilLeaf(value, how);
    const Value inside = Json::Parse(text);
    return inside.IsNull() ? SpoilLeaf(value, how) : Value(Json::Write(Spoil(inside, how)));
}

Value Spoil(const Value& value, Spoilt how)
{
    if (how == Spoilt::Some) { // a tenth of it, so that the rest is read
        constexpr Spoilt kWays[] = {Spoilt::Types, Spoilt::Huge, Spoilt::Negative, Spoilt::Missing, Spoilt::Empty, Spoilt::Nulls};
        if (Random::Below(10) == 0) return Spoil(value, kWays[Random::Below(std::size(kWays))]);
    }
    if (value.IsText()) return SpoilText(value, how);
    if (!value.IsList() && !value.IsMap()) return SpoilLeaf(value, how);

    ValueList parts;
    ValueMap fields;
    int number = 0;
    const auto isLeftOut = [&] { return how == Spoilt::Missing && ++number % 2 == 0; };
    if (value.IsList()) {
        for (const Value& part : value.List())
            if (!isLeftOut()) parts.push_back(Spoil(part, how));
        return parts;
    }
    for (const auto& [key, part] : value.Map())
        if (!isLeftOut()) fields.Set(key, Spoil(part, how));
    return fields;
}

std::string SpoilReply(const std::string& body, Spoilt how)
{
    const Value reply = Json::Parse(body);
    const Value* data = reply.IsMap() ? reply.Find("data") : nullptr;
    if (!data || !data->IsList()) return Json::Write(Spoil(reply, how));
    for (const Value& message : data->List()) {
        if (!message.IsList()) continue;
        ValueList& parts = message.List();
        for (size_t i = 2; i < parts.size(); ++i) parts[i] = Spoil(parts[i], how);
    }
    return Json::Write(reply);
}
