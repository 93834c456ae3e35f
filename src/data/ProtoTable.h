#pragma once
#include "data/DataManager.h"
#include "engine/core/Guard.h"

// Tables in protobuf files. Rows copy what they need from the generated message:
//
//     void Populate(const SSPreviewDataRaw& raw);                                    // in the row
//     PROTO_TABLE(44, SSPreviewDataManager, "db_SSPreview.data", SSPreviewProto)     // 0: outside the batch
//
// A row that fails is logged and ends the table, which keeps the rows built so far. This header belongs into sources, beside
// the generated one.

template <class Message>
Message ReadProto(const std::string& bytes)
{
    Message message;
    if (!message.ParseFromString(bytes)) throw FormatError("its message is cut or forged");
    return message;
}

#define PROTO_ROWS(Manager, List) \
    void Manager::ReadBytes(std::shared_ptr<const std::string> bytes) \
    { \
        const List list = ReadProto<List>(*bytes); \
        Guarded(#Manager, [&] { \
            for (const auto& item : list.items()) { \
                Row& row = MakeRow(); \
                row.Populate(item); \
                AddRow(row, {.emptyIsId = true, .dropRepeats = true}); \
            } \
        }); \
    }
#define PROTO_TABLE(place, Manager, file, List) \
    BATCH_TABLE(place, Manager, file, TableFormat::Protobuf) \
    PROTO_ROWS(Manager, List)
