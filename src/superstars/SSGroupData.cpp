#include "superstars/SSGroupData.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/SSGroup_generated.h"
#include "superstars/SkinVisualData.h"

FLAT_TABLE(24, SSGroupDataManager, "db_SSGroup.bin", SSGroupFlatBuffer, ID)

std::string SSGroupData::Name() const { return ZQXLocalization::Get(View(raw->A0())); }
std::string SSGroupData::Title() const { return ZQXLocalization::Get(View(raw->A1())); }
std::string_view SSGroupData::WrestlerGroup() const { return View(raw->B1()); }
int SSGroupData::BodyGroup() const
{
    std::string_view build = View(raw->B0());
    return build == "Large" ? 2 : build == "Medium" ? 1 : 0;
}
float SSGroupData::SizeScale() const { return raw->B4(); }
std::string_view SSGroupData::Bio() const { return View(raw->B5()); }
std::string_view SSGroupData::IntroP1Trigger() const { return View(raw->B2()); }
std::string_view SSGroupData::SuperstarStyle() const { return View(raw->C6()); }
bool SSGroupData::CanBeTrainer() const { return raw->C7(); }
GenderType SSGroupData::Gender() const { return GenderType(raw->Gt()); }
std::string_view SSGroupData::DefaultSkinVisualID() const { return View(raw->D1()); }
std::string_view SSGroupData::SkinBoostGroupID() const { return View(raw->D2()); }
std::string_view SSGroupData::ShardID() const { return View(raw->D4()); }
int SSGroupData::ShardTargetRarity() const { return raw->D3(); }

Ptr<SkinVisualData> SSGroupData::GetSkinVisualData(std::string_view visualID) const
{
    NOT_BUILT();
    return DefaultSkinData();
}
Ptr<SkinVisualData> SSGroupData::DefaultSkinData() const { return SkinVisualDataManager::Instance().GetData(DefaultSkinVisualID()); }
const List<SSGroupData::Entourage>& SSGroupData::Entourages() const
{
    NOT_BUILT();
    return m_entourages;
}
int SSGroupData::TrainerSlotsMax() const { return Entourages().Count(); }
int SSGroupData::GetTrainerSlotIndex(EntourageKind kind, int otherwise) const
{
    int slot = Entourages().FindIndex([&](const Entourage& place) { return place.EntourageType == kind; });
    return slot < 0 ? otherwise : slot;
}
