#include "core/JsonHelper.h"

Value JsonHelper::Items(std::string_view json)
{
    const Value object = Json::Parse(json);
    const Value* items = object.IsMap() ? object.Find("items") : nullptr;
    if (!items || !items->IsList()) throw FormatError("no items in the JSON text");
    return *items;
}
