#include "engine/assets/ContentRecord.h"

#include "engine/assets/Content.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Value.h"
#include "engine/scene/FieldReader.h"

bool ReadContentRecord(std::string_view path, const ClassInfo& type, void* record)
{
    Value fields;
    if (!Content::ReadValues(path, fields)) return false;
    if (fields.IsNull()) {
        Log(Severity::Error, "no readable JSON", path);
        return false;
    }
    return Guarded(path, [&] { FieldReader(path, nullptr).ReadFields(type, record, fields); });
}
