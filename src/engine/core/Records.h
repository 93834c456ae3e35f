#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/Value.h"

// Plain data and loose values. A record is a class with RECORD and DESCRIBE; its fields are members of a map by name,
// enumerations are numbers there.

// Members that the record does not know are skipped, and fields without a member keep what they have. So do fields whose
// member does not fit: the answer then names the first of them, otherwise it is empty.
std::string ReadRecord(const Value& from, void* record, const ClassInfo& type);
Value WriteRecord(const void* record, const ClassInfo& type);

template <class T>
std::string ReadRecord(const Value& from, T& record)
{
    return ReadRecord(from, &record, ClassOf<T>());
}
template <class T>
Value WriteRecord(const T& record)
{
    return WriteRecord(&record, ClassOf<T>());
}
