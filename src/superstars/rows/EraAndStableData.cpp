#include "superstars/rows/EraAndStableData.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/Enums.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "data/FlatTable.h"
#include "data/tables/EraAndStableGroup_generated.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/TemplateParts.h"

FLAT_TABLE(19, EraAndStableDataManager, "db_EraAndStableGroup.bin", EraAndStableGroupFlatBuffer, ID)

std::string_view EraAndStableData::Name() const { return View(raw->Name()); }
std::string_view EraAndStableData::Description() const { return View(raw->Description()); }
std::string_view EraAndStableData::LogoTexture() const { return View(raw->LogoTexture()); }
std::string_view EraAndStableData::BeltTexture() const
{
    std::string_view texture = View(raw->BeltTexture());
    return texture.empty() ? "ui_grouplogo_era_vestrane" : texture;
}
std::string_view EraAndStableData::LinkCategory() const { return View(raw->LinkCategory()); }
std::string_view EraAndStableData::LinkResultType() const { return View(raw->LinkResultType()); }
std::string_view EraAndStableData::LinkResultValue1() const { return View(raw->LinkResultValue1()); }
std::string_view EraAndStableData::LinkResultValue2() const { return View(raw->LinkResultValue2()); }
std::string_view EraAndStableData::Buff() const { return View(raw->BuffType()); }

DateTime EraAndStableData::StartTime() const { return ReadUtcDate(View(raw->StartTime())).value_or(DateTime()); }
DateTime EraAndStableData::EndTime() const { return ReadUtcDate(View(raw->EndTime())).value_or(DateTime()); }

// ---- As a contest superstar

std::string EraAndStableData::GetTooltipSingleDescriptionForCSS(
    std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode) const
{
    const char* kind = "GROUP";
    if (ID.starts_with("Color_")) kind = "CLASS";
    if (ID.starts_with("Era_")) kind = "ERA";
    return DescribeSingle(kind, conditionParam1, conditionParam2, mode);
}
void EraAndStableData::GetCSSTexture(const Ref<Image>& image, const Ref<Image>& frame) const
{
    constexpr std::string_view kPortraits = "UI/Wrestlers/";
    const std::string path(LogoTexture());
    Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(path);
    if (!sprite && path.starts_with(kPortraits))
        sprite = SharedSpritesHolder::Instance()->GetWrestlerPortrait(path.substr(kPortraits.size()));
    if (sprite) image->SetSprite(sprite);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(ReplaceAll(path, kPortraits, "UI/WrestlersPortrait/"), image);
    Switch(frame, false);
}
std::string EraAndStableData::GetCSSName() const { return ZQXLocalization::Get(Name()); }
std::string EraAndStableData::GetCSSTitle() const { return ZQXLocalization::Get(Description()); }

GemType EraAndStableDataManager::GetGemTypeForClass(std::string_view classID)
{
    const GemType type = classID.starts_with("Color_") ? Parse(classID.substr(6), GemType::None) : GemType::None;
    return type == GemType::Loot || type == GemType::Rainbow ? GemType::None : type;
}
