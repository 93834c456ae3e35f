#include "data/MiscParams.h"
#include "data/ProtoTable.h"
#include "data/tables/MiscParamsProtobuf.pb.h"
#include "data/Tunable.h"

// Both live as long as the program, like the tables.
static MiscParams& Settings()
{
    static MiscParams* const settings = new MiscParams;
    return *settings;
}

static MiscParams& SettingsBeforeTheBatch()
{
    static MiscParams* const settings = new MiscParams;
    return *settings;
}

// The tables behind this one in the batch need the new settings at once. The game gets them together with those tables.
MiscParams& MiscParams::Instance() { return DataTable::IsBatchHidden() ? SettingsBeforeTheBatch() : Settings(); }

// The table behind MiscParams. It keeps no rows: each is one setting.
class MiscParamsTable : public DataTable {
    TABLE_MANAGER(MiscParamsTable)
public:
    int GetDataCount() const override { return 0; }

private:
    void Clear() override {} // settings last until the next load
    void OnBatchHidden() override { SettingsBeforeTheBatch() = Settings(); }
    void ReadBytes(std::shared_ptr<const std::string> bytes) override
    {
        const auto rows = ReadProto<MiscParamsProto>(*bytes);
        if (rows.items().empty()) return;
        ValueMap texts;
        for (const MiscParamsDataRaw& row : rows.items()) texts.Set(row.parameter(), row.value());
        const Value file(std::move(texts));
        Tunable::ReadAll(Record(file), Settings());
    }
};

BATCH_TABLE(15, MiscParamsTable, "db_MiscParams.data", TableFormat::Protobuf)
