#include "factions/boss/FBScoutRequirementScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/ScoutMissionData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBScoutRequirementScript_R53)
{
    FIELDS(reqIcons, reqRarityStars, starGroup, objRarityStar, newRarityStar, txtNewRarityStar, reqText, genderReqText)
}

void FBScoutRequirementScript_R53::Populate(const ScoutMissionSlotRequirement& needed)
{
    m_logos = 0;
    for (const Ref<Image>& icon : reqIcons) Switch(icon, false);
    List<std::string> names, groups = needed.EraGroupIDs;
    if (const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(needed.SuperStarID))
        names.Add(ZQXLocalization::Get(superstar->Name()));
    else if (!needed.SuperStarID.empty()) groups = {needed.SuperStarID};
    for (const std::string& id : groups) {
        if (id.starts_with("Rarity_") || id.starts_with("Tier_")) continue; // the stars tell it
        const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id);
        if (group && (id.find("Body_") != id.npos || !ShowLogo(*group))) names.Add(ZQXLocalization::Get(group->Name()));
    }
    Switch(reqText, !names.empty());
    Write(reqText, JoinTexts(names, ", "));
    Switch(genderReqText, needed.Gender != GenderType::Universal);
    Write(genderReqText, ZQXLocalization::Get(needed.Gender == GenderType::Female ? "!!GENDER_FILTER_FEMALE" : "!!GENDER_FILTER_MALE"));
    ShowStars(groups);
}

bool FBScoutRequirementScript_R53::ShowLogo(const EraAndStableData& group)
{
    if (m_logos >= reqIcons.Count()) return false;
    const Ref<Image>& icon = reqIcons[size_t(m_logos++)];
    Switch(icon, true);
    const std::string path(group.LogoTexture());
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    constexpr std::string_view kPortraits = "UI/Wrestlers/"; // some groups show a superstar
    if (path.starts_with(kPortraits) && sprites) sprites->LoadWrestlerPortrait_R33(path.substr(kPortraits.size()), icon);
    else if (const Ptr<Sprite> logo = ZQXResourceManager::LoadResource<Sprite>(path)) icon->SetSprite(logo);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, icon);
    return true;
}

// "Rarity_4" and "Tier_Gold"; the first of each counts.
void FBScoutRequirementScript_R53::ShowStars(const List<std::string>& groups)
{
    const auto valueOf = [&](std::string_view kind) {
        const std::string found = groups.Find([&](const std::string& id) { return id.starts_with(kind); });
        return found.substr(found.rfind('_') + 1);
    };
    const std::string rarityText = valueOf("Rarity_"), tierText = valueOf("Tier_");
    Switch(starGroup, !rarityText.empty() || !tierText.empty());
    WrestlerTier tier = WrestlerTier::Bronze;
    for (const WrestlerTier one : All<WrestlerTier>())
        if (ToLower(NameOf(one)) == ToLower(tierText)) tier = one;
    int rarity = 1;
    TryParseNumber(rarityText, rarity);
    rarity = std::max(rarity, 1);
    const bool asNumber = rarity > reqRarityStars.Count();
    Switch(newRarityStar, asNumber);
    Switch(objRarityStar, !asNumber);
    if (asNumber) return WrestlerTileScript::SetNewRarityStars(rarity, tier, newRarityStar, txtNewRarityStar, objRarityStar);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int i = 0; i < reqRarityStars.Count(); ++i) {
        const Ref<Image>& star = reqRarityStars[size_t(i)];
        Switch(star, i < rarity);
        if (sprites) star->SetSprite(sprites->GetRarityStarSprite(tier));
    }
}
