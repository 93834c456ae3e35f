/*
 * Describes reference and pointer fields by functions that work on bare addresses, and walks a
 * copied record to let its references follow.
 */
#include "engine/core/FieldType.h"

#include "engine/core/ClassInfo.h"

void FollowCopy(const ClassInfo& record, void* data)
{
    // A record inside this one comes back here through its own follow; a field without one is
    // passed over.
    for (const FieldInfo& field : record.Fields())
        if (field.type->follow) field.type->follow(static_cast<char*>(data) + field.offset);
}

FieldType RefFieldType(std::string_view className)
{
    // The name is only a view, so its text must outlive the type.
    FieldType type{.kind = FieldKind::Ref, .name = className, .size = sizeof(UntypedRef)};
    type.setRef = [](void* field, Link* link, void* object) { *static_cast<UntypedRef*>(field) = UntypedRef(link, object); };
    type.getRef = [](const void* field) { return static_cast<const UntypedRef*>(field)->GetLink(); };
    type.copy = &CopyField<UntypedRef>;
    type.follow = [](void* field) { static_cast<UntypedRef*>(field)->FollowCopy(); };
    return type;
}

FieldType PtrFieldType(std::string_view className)
{
    FieldType type{.kind = FieldKind::Ptr, .name = className, .size = sizeof(UntypedPtr)};
    type.setPtr = [](void* field, std::shared_ptr<void> data) { *static_cast<UntypedPtr*>(field) = UntypedPtr(std::move(data)); };
    type.getPtr = [](const void* field) { return static_cast<const UntypedPtr*>(field)->Address(); };
    // No follow is set, so lists and maps of pointers get none either.
    type.copy = &CopyField<UntypedPtr>;
    return type;
}
