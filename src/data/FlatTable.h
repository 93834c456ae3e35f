#pragma once
#include "data/DataManager.h"
#include <flatbuffers/flatbuffers.h>

// Tables in FlatBuffers files. Rows wrap the record in the file's bytes and decode a column when it is asked for:
//
//     class SkinData : public FlatRow<SkinsFlatBufferDataRaw> {      // the header needs only the raw class's name
//         std::string_view Texture() const;
//     };
//     FLAT_TABLE(21, SkinDataManager, "db_Skins.bin", SkinsFlatBuffer, SkinID)   // 0: outside the batch
//
// A row that copies columns instead, or as well, has a Populate for the record. An IdRule may follow the key column.
//
// This header belongs into sources, beside the generated one.

inline std::string_view View(const flatbuffers::String* text)
{
    return text ? std::string_view(text->data(), text->size()) : std::string_view();
}

// A column that is a list; empty when absent.
template <class Number>
List<Number> ListOf(const flatbuffers::Vector<Number>* numbers)
{
    return numbers ? List<Number>(numbers->begin(), numbers->end()) : List<Number>();
}
inline List<std::string> ListOf(const flatbuffers::Vector<flatbuffers::Offset<flatbuffers::String>>* texts)
{
    List<std::string> list;
    for (flatbuffers::uoffset_t i = 0; texts && i < texts->size(); ++i) list.emplace_back(View(texts->Get(i)));
    return list;
}

// Refuses a forged or cut file before its first read.
template <class Root>
const Root& FlatRoot(const std::string& bytes)
{
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), 64, 100'000'000);
    if (!verifier.VerifyBuffer<Root>(nullptr)) throw FormatError("its buffer is cut or forged");
    return *flatbuffers::GetRoot<Root>(bytes.data());
}

template <class Row, class Raw>
void FillRow(Row& row, const Raw& raw, const flatbuffers::String* id)
{
    row.ID = View(id);
    if constexpr (requires { row.raw = &raw; }) row.raw = &raw;
    if constexpr (requires { row.Populate(raw); }) row.Populate(raw);
}

#define FLAT_ROWS(Manager, Root, Key, ...) \
    void Manager::ReadBytes(std::shared_ptr<const std::string> bytes) \
    { \
        KeepBytes(bytes); \
        if (const auto* items = FlatRoot<Root>(*bytes).Items()) { \
            Expect(items->size()); \
            for (const auto* item : *items) { \
                Row& row = MakeRow(); \
                FillRow(row, *item, item->Key()); \
                AddRow(row, {.emptyIsId = true __VA_OPT__(, ) __VA_ARGS__}); \
            } \
        } \
    }
#define FLAT_TABLE(place, Manager, file, Root, Key, ...) \
    BATCH_TABLE(place, Manager, file, TableFormat::Flat) \
    FLAT_ROWS(Manager, Root, Key __VA_OPT__(, ) __VA_ARGS__)
