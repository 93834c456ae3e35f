#pragma once
#include "engine/assets/Asset.h"
#include "engine/core/ClassInfo.h"

// For assets that are a JSON file with the fields of a described class. False when there is no file, or none that can be read.
bool ReadContentRecord(std::string_view path, const ClassInfo& type, void* record);

template <class T>
Ptr<Asset> ReadContent(std::string_view path)
{
    auto asset = New<T>();
    return ReadContentRecord(path, T::TheClass(), asset.get()) ? asset : nullptr;
}
