#include "items/belts/BeltTemplateData.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTemplateData.h"

TABLE(BeltTemplateDataManager_R41, "db_BeltTemplates.json", TableFormat::NewJson)
COLUMNS(BeltTemplateData)
{
    COLUMN("ID", ID)
    COLUMN("b1", Rarity)
    COLUMN("b2", m_bonusID)
    COLUMN("b3", ListSlotsID)
}

Ptr<BeltBonusData> BeltTemplateData::BeltBonus() const
{
    if (m_bonusID.empty() || m_bonusID == "NONE") return nullptr;
    return BeltBonusDataManager_R39::Instance().GetData(m_bonusID);
}

List<Ptr<RuneTemplateData>> BeltTemplateData::GetListRuneTemplate() const
{
    List<Ptr<RuneTemplateData>> runes;
    for (const std::string& id : ListSlotsID)
        if (const Ptr<RuneTemplateData> rune = RuneTemplateDataManager_R41::Instance().GetData(id)) runes.Add(rune);
    return runes;
}

List<std::pair<Ptr<RuneSetData>, int>> BeltTemplateData::GetListRuneSet() const
{
    List<std::pair<Ptr<RuneSetData>, int>> completed;
    Map<std::string, int> runesOfSet;
    for (const Ptr<RuneTemplateData>& rune : GetListRuneTemplate()) {
        const Ptr<RuneSetData> set = rune->Set();
        if (!set || set->Required <= 0) continue;
        const int times = ++runesOfSet.Make(set->ID) / set->Required;
        if (times == 0) continue;
        const int place = completed.FindIndex([&](const auto& entry) { return entry.first == set; });
        if (place < 0) completed.Add({set, times});
        else completed[size_t(place)].second = times;
    }
    return completed;
}
