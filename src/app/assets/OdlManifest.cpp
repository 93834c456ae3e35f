#include "app/assets/OdlManifest.h"

#include "engine/core/Json.h"
#include "engine/system/Files.h"

bool OdlManifest::Load(std::string_view json)
{
    try {
        const Value file = Json::Parse(json);
        const ValueList &keys = file["keys"].List(), &values = file["values"].List();
        if (values.size() < keys.size()) return false;
        for (size_t i = 0; i < keys.size(); ++i) hashes.Set(keys[i].Text(), values[i].Text());
        return true;
    } catch (const ValueError&) {
        return false;
    }
}

void OdlManifest::Save(const std::string& path) const
{
    ValueList keys, values;
    for (const auto& [name, hash] : hashes) {
        keys.Add(name);
        values.Add(hash);
    }
    Files::Write(path, Json::Write(ValueMap{{"keys", keys}, {"values", values}}));
}
