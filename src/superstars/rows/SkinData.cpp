/*
 * Reads the skins that players can own, with their prices and what a duplicate turns into, and
 * links them to their looks and groups. Prices are split from one text at each call. The manager
 * indexes skins by look after loading, and looks use that index to find their way back to a skin.
 */
#include "superstars/rows/SkinData.h"

#include "data/FlatTable.h"
#include "data/tables/Skins_generated.h"
#include "engine/core/Numbers.h"
#include "items/CurrencyData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"

FLAT_TABLE(21, SkinDataManager, "db_Skins.bin", SkinsFlatBuffer, SkinID)

std::string_view SkinData::SSGroupID() const { return View(raw->SSGroupID()); }
int SkinData::DisplayOrder() const { return raw->DisplayOrder(); }
std::string_view SkinData::SkinVisualID() const { return View(raw->SkinVisualsID()); }
Ptr<SkinVisualData> SkinData::SkinVisual() const { return SkinVisualDataManager::Instance().GetData(SkinVisualID()); }

// "HardCurrency:250"; one of it without an amount.
static Ptr<CurrencyData> ReadCurrency(const flatbuffers::String* price)
{
    // Without a colon the whole text is the id, since substr then runs to the end.
    std::string_view text = View(price);
    return CurrencyDataManager::Instance().GetData(text.substr(0, text.find(':')));
}
static int ReadAmount(const flatbuffers::String* price)
{
    std::string_view text = View(price);
    size_t colon = text.find(':');
    // "HardCurrency" alone means 1, while an empty text means 0.
    if (colon == text.npos) return text.empty() ? 0 : 1;
    std::string_view digits = text.substr(colon + 1);
    int amount = 0;
    // Stops at a second colon, so "HardCurrency:250:5" gives 250.
    TryParseNumber(digits.substr(0, digits.find(':')), amount);
    return amount;
}
Ptr<CurrencyData> SkinData::Currency() const { return ReadCurrency(raw->Cost()); }
int SkinData::Cost() const { return ReadAmount(raw->Cost()); }
Ptr<CurrencyData> SkinData::DuplicateRewardCurrency() const { return ReadCurrency(raw->DuplicateConversionCurrency()); }
int SkinData::DuplicateRewardValue() const { return ReadAmount(raw->DuplicateConversionCurrency()); }

void SkinDataManager::Clear()
{
    DataManager::Clear();
    // The keys are views into the table's data, so they must go when the rows do.
    m_byVisual.clear();
}
void SkinDataManager::PostLoad()
{
    // Several skins can share a look; the first in the table is kept.
    for (const Ptr<SkinData>& skin : GetDatabase())
        if (!m_byVisual.Contains(skin->SkinVisualID())) m_byVisual.Set(skin->SkinVisualID(), skin);
}
Ptr<SkinData> SkinDataManager::Find(const SkinVisualData& visual) { return m_byVisual.Get(visual.ID); }
List<Ptr<SkinData>> SkinDataManager::FindAll(std::string_view groupID)
{
    List<Ptr<SkinData>> skins;
    for (const Ptr<SkinData>& skin : GetDatabase())
        if (skin->SSGroupID() == groupID) skins.Add(skin);
    return skins;
}
std::string SkinDataManager::GetSkinBoostGroupID(std::string_view groupID)
{
    // The other Find hides the base one, hence the full name. A group without skins gets an empty
    // id even if its own row names a boost group.
    if (!DataManager::Find([&](const SkinData& skin) { return skin.SSGroupID() == groupID; })) return {};
    Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(groupID);
    return group ? std::string(group->SkinBoostGroupID()) : std::string();
}
bool SkinDataManager::SortByDisplayOrder(const Ptr<SkinVisualData>& a, const Ptr<SkinVisualData>& b)
{
    // A look without a skin counts as -1 and so comes before display orders from 0 up: none, 1, 2.
    // Both looks must be non-null.
    auto order = [](const Ptr<SkinVisualData>& visual) {
        Ptr<SkinData> skin = visual->GetSkinData();
        return skin ? skin->DisplayOrder() : -1;
    };
    return order(a) < order(b);
}
