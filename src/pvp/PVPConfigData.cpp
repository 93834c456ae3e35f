#include "pvp/PVPConfigData.h"

TABLE(PVPConfigDataManager, "db_PVPConfig.json", TableFormat::OldJson)

void PVPConfigDataManager::ReadRecord(const Record& record)
{
    struct Setting {
        std::string_view key;
        int& value;
        int otherwise;
    };
    for (const Setting& setting :
        {Setting{"MoveTrayPos1", MoveTrayPos1, 100}, {"MoveTrayPos2", MoveTrayPos2, 200}, {"MoveTrayPos3", MoveTrayPos3, 300}}) {
        if (record.Text("Key") == setting.key) record.Read("Value", setting.value, setting.otherwise);
        else if (!setting.value) setting.value = setting.otherwise;
    }
}
