#include "pvp/FightClubWrestlerSlot_1_2_Script.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/UICSSBonusIconBattleHub_R44.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "pvp/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

DESCRIBE(FightClubWrestlerSlot_1_2_Script)
{
    FIELDS(tile)
    OPTIONAL_FIELDS(plusIconObject, requiredWrestlerInfoObject, reqText, reqIcons, SlotFXSound, UICSSBoostedIcon)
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
    tile->Populate(wrestlerItem, index);
    tile->SetLockStatus(false); // the card that locks him is this one: what counts is his health
    tile->UpdateWrestlerStatus();
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (wrestlerItem || !sprites || !mReqData || mReqData->Gender == GenderType::Universal || !tile->WrestlerPortrait) return;
    if (const Ptr<Sprite> silhouette = sprites->GetMysteryWrestlerPortraitSprite(mReqData->Gender))
        tile->WrestlerPortrait->SetSprite(silhouette);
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
static std::string NameRequirement(const std::string& id)
{
    if (const std::string name = PVEPrepScreenController::GetRequirementText(id); !name.empty()) return name;
    const std::string value = id.substr(id.rfind('_') + 1);
    int stars = 0;
    if (id.starts_with("Rarity_") && TryParseNumber(value, stars)) return ZQXLocalization::Fill("!!CARD_NEEDS_STARS", stars);
    return id.starts_with("Tier_") ? ZQXLocalization::Get("!!TIER_" + ToUpper(value)) : "";
}

std::string FightClubWrestlerSlot_1_2_Script::DescribeRequirement() const
{
    if (!mReqData) return {};
    List<std::string> names;
    for (const std::string& id : GetWanted(mReqData))
        if (const std::string name = NameRequirement(id); !name.empty()) names.Add(name);
    if (mReqData->Gender != GenderType::Universal)
        names.Add(ZQXLocalization::Get(mReqData->Gender == GenderType::Female ? "!!GENDER_FILTER_FEMALE" : "!!GENDER_FILTER_MALE"));
    return JoinTexts(names, ", ");
}

void FightClubWrestlerSlot_1_2_Script::ShowRequirement()
{
    Write(reqText, DescribeRequirement());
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
