#pragma once
#include "engine/core/ClassInfo.h"

// Calls `use` with a pointer to a field of whole numbers or of an enumeration, typed by the field's size and sign.
template <class Use>
auto WithWholeField(const FieldType& type, void* field, Use use)
{
    switch (type.size) {
    case 1: return type.isSigned ? use(static_cast<int8_t*>(field)) : use(static_cast<uint8_t*>(field));
    case 2: return type.isSigned ? use(static_cast<int16_t*>(field)) : use(static_cast<uint16_t*>(field));
    case 4: return type.isSigned ? use(static_cast<int32_t*>(field)) : use(static_cast<uint32_t*>(field));
    default: return type.isSigned ? use(static_cast<int64_t*>(field)) : use(static_cast<uint64_t*>(field));
    }
}
