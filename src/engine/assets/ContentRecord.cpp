#include "engine/assets/ContentRecord.h"

#include "engine/assets/Content.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/FieldReader.h"

bool ReadContentRecord(std::string_view path, const ClassInfo& type, void* record)
{
    std::string text;
    if (!Content::Read(path, ".json", text)) return false;
    Value fields;
    if (!Json::TryParse(text, fields)) {
        Log(Severity::Error, "no readable JSON", path);
        return false;
    }
    return Guarded(path, [&] { FieldReader(path, nullptr).ReadFields(type, record, fields); });
}
