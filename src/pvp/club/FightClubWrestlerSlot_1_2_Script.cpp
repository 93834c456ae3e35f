#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

DESCRIBE(FightClubWrestlerSlot_1_2_Script)
{
    FIELDS(tile, freePlace)
    OPTIONAL_FIELDS(slottedWrestlerInfoObject, wrestlerNameText, wrestlerTaglineText, silhouette, plusIconObject,
        requiredWrestlerInfoObject, reqText, reqIcons, SlotFXSound, UICSSBoostedIcon, reqRarityStarsGroup, reqRarityStars, reqNewRarityStar,
        reqTxtNewRarityStar)
    BUTTONS(OnClickWrestler)
}

void FightClubWrestlerSlot_1_2_Script::Populate(int place, const FightCardSlotRequirement* needs)
{
    index = place;
    mReqData = needs;
    tile->TileMode = WrestlerTileMode::PreMatchSelect;
    tile->OnClickCallback =
        Bind(this, [](FightClubWrestlerSlot_1_2_Script& self, const Ref<WrestlerTileScript>&) { self.OnClickWrestler(); });
    ShowRequirement();
    SetWrestler(nullptr, /*forceSet=*/true);
}

// ---- Who stands here

bool FightClubWrestlerSlot_1_2_Script::SetWrestler(const Ptr<WrestlerItem>& superstar, bool forceSet)
{
    if (superstar == wrestlerItem && !forceSet) return false;
    if (superstar && superstar->HP() == superstar->CurrentHP + 1) superstar->CurrentHP = superstar->HP();
    wrestlerItem = superstar;
    UpdateWrestlerInfo();
    Switch(plusIconObject, !superstar && mCanSelectWrestler);
    Switch(requiredWrestlerInfoObject, !superstar && hasRequirements());
    return true;
}

void FightClubWrestlerSlot_1_2_Script::UpdateWrestlerInfo()
{
    Switch(freePlace, !wrestlerItem);
    Switch(tile, bool(wrestlerItem));
    Switch(slottedWrestlerInfoObject, bool(wrestlerItem));
    if (!wrestlerItem) return;
    tile->Populate(wrestlerItem, index);
    Write(wrestlerNameText, wrestlerItem->Form->Name());
    Write(wrestlerTaglineText, wrestlerItem->Form->Title());
    tile->SetLockStatus(false); // the card that locks him is this one: what counts is his health
    tile->UpdateWrestlerStatus();
}

void FightClubWrestlerSlot_1_2_Script::SetSelectable(bool isSelectable)
{
    mCanSelectWrestler = isSelectable;
    Switch(plusIconObject, !wrestlerItem && isSelectable);
}

void FightClubWrestlerSlot_1_2_Script::FireSlotFX()
{
    if (!wrestlerItem) return;
    wrestlerItem->isJustSelected = true; // his card bounces
    UpdateWrestlerInfo();
    PlaySound(SlotFXSound);
}

// ---- Whom it asks for

static List<std::string> GetWanted(const FightCardSlotRequirement* needs)
{
    if (!needs) return {};
    return needs->SuperStarID.empty() ? needs->EraGroupIDs : List<std::string>{needs->SuperStarID};
}

bool FightClubWrestlerSlot_1_2_Script::hasRequirements() const
{
    return mReqData && (mReqData->numRequirements() > 0 || mReqData->Gender != GenderType::Universal);
}

// "Rarity_3" and "Tier_Gold" need no row of their own.
static bool AsksForStars(const std::string& id) { return id.starts_with("Rarity_") || id.starts_with("Tier_"); }

static std::string NameRequirement(const std::string& id)
{
    if (const std::string name = PVEPrepScreenController::GetRequirementText(id); !name.empty()) return name;
    const std::string value = id.substr(id.rfind('_') + 1);
    int stars = 0;
    if (id.starts_with("Rarity_") && TryParseNumber(value, stars)) return ZQXLocalization::Fill("!!CARD_NEEDS_STARS", stars);
    return id.starts_with("Tier_") ? ZQXLocalization::Get("!!TIER_" + ToUpper(value)) : "";
}

static std::string Describe(const FightCardSlotRequirement* needs, bool withStars)
{
    List<std::string> names;
    for (const std::string& id : GetWanted(needs))
        if (const std::string name = withStars || !AsksForStars(id) ? NameRequirement(id) : ""; !name.empty()) names.Add(name);
    if (needs && needs->Gender != GenderType::Universal)
        names.Add(ZQXLocalization::Get(needs->Gender == GenderType::Female ? "!!GENDER_FILTER_FEMALE" : "!!GENDER_FILTER_MALE"));
    return JoinTexts(names, ", ");
}
std::string FightClubWrestlerSlot_1_2_Script::DescribeRequirement() const { return Describe(mReqData, /*withStars=*/true); }

// How many, and of which colour. Of each kind the first counts.
void FightClubWrestlerSlot_1_2_Script::ShowRequiredStars()
{
    int rarity = 1;
    WrestlerTier tier = WrestlerTier::Bronze;
    bool hasRarity = false, hasTier = false;
    for (const std::string& id : GetWanted(mReqData)) {
        const std::string value = id.substr(id.rfind('_') + 1);
        if (id.starts_with("Rarity_") && !std::exchange(hasRarity, true)) TryParseNumber(value, rarity);
        if (id.starts_with("Tier_") && !std::exchange(hasTier, true)) tier = Parse(value, tier);
    }
    Switch(reqRarityStarsGroup, hasRarity || hasTier);
    Switch(reqNewRarityStar, false);
    if (!hasRarity && !hasTier) return;
    if (rarity > reqRarityStars.Count() && reqNewRarityStar && reqTxtNewRarityStar)
        return WrestlerTileScript::SetNewRarityStars(rarity, tier, reqNewRarityStar, reqTxtNewRarityStar, reqRarityStarsGroup);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int i = 0; i < reqRarityStars.Count(); ++i) {
        const Ref<Image>& star = reqRarityStars[size_t(i)];
        Switch(star, i < rarity);
        if (sprites) star->SetSprite(sprites->GetRarityStarSprite(tier));
    }
}

void FightClubWrestlerSlot_1_2_Script::ShowRequirement()
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const bool isForOne = sprites && mReqData && mReqData->Gender != GenderType::Universal;
    const Ptr<Sprite> shape = isForOne ? sprites->GetMysteryWrestlerPortraitSprite(mReqData->Gender) : nullptr;
    Switch(silhouette, bool(shape));
    if (silhouette && shape) silhouette->SetSprite(shape);
    const std::string words = Describe(mReqData, /*withStars=*/!reqRarityStarsGroup);
    Write(reqText, words);
    Switch(reqText, !words.empty());
    ShowRequiredStars();
    size_t shown = 0;
    for (const std::string& id : GetWanted(mReqData)) {
        const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id);
        if (!group || group->LogoTexture().empty() || shown >= reqIcons.size()) continue;
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(std::string(group->LogoTexture()), reqIcons[shown]);
        Switch(reqIcons[shown++], true);
    }
    for (; shown < reqIcons.size(); ++shown) Switch(reqIcons[shown], false);
}

void FightClubWrestlerSlot_1_2_Script::OnClickWrestler()
{
    if (mCanSelectWrestler) clickOverride(this);
}
