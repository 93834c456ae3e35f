#include "factions/boss/lobby/LobbySuperstar.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(LobbySuperstar)
{
    OPTIONAL_FIELDS(portrait, bigPortrait, frame, classIcon, ground, breakerIcon, talentText, breakerLevelText, breakerPart)
}

// Faces stand out from a ground that is darker than the gems of their class.
static constexpr Color kNight = Color::FromBytes(17, 24, 39);
static constexpr float kShade = 0.45f;

void LobbySuperstar::Populate(const FBRoomSlotData_R53& slot)
{
    Show(slot.ssID, slot.equippedSkinVisualID, slot.talent, slot.bossbreakerID, slot.bossbreakerLevel);
}
void LobbySuperstar::Populate(const WrestlerItem& superstar)
{
    const Ptr<BossBreakerItem>& breaker = superstar.equipedBossBreaker;
    const Ptr<SkinVisualData>& skin = superstar.EquipedSkinVisual;
    Show(std::string(superstar.Form->ID), skin ? std::string(skin->ID) : "", superstar.Talent(),
        breaker ? std::string(breaker->GetID()) : "", breaker ? breaker->Level : 0);
}

// Strangers may have a superstar or a skin that this game doesn't know: then it is somebody.
void LobbySuperstar::Show(const std::string& id, const std::string& skinVisual, int talent, const std::string& breaker, int breakerLevel)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
    const Ptr<SSGroupData> group = row ? row->SSGroup() : nullptr;
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const Ptr<SkinVisualData> look = group ? group->GetSkinVisualData(skinVisual) : nullptr;
    if (look && bigPortrait) ZQXResourceManager::LoadOnDemandLooseTextureToImage(look->PortraitTextureBig(), bigPortrait);
    if (group && portrait)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(
            SharedSpritesHolder::GetODLWrestlerPortraitSpriteName(group->PortraitTexture()), portrait);
    if (sprites && !group)
        for (const Ref<Image>& face : {portrait, bigPortrait})
            if (face) face->SetSprite(sprites->GetMysteryWrestlerPortraitBigSprite(GenderType::Male));

    Switch(classIcon, bool(group));
    if (sprites && group) {
        if (classIcon)
            classIcon->SetSprite(row->isJQVS() ? sprites->GetJQVSClassGemSprite(int(row->GetWrestlerClass()), group->SuperstarStyle())
                                               : sprites->GetClassGemSprite(row->GetWrestlerClass(), group->SuperstarStyle()));
        if (frame) frame->SetSprite(sprites->GetWrestlerTileFrameSprite(row->Tier()));
        if (ground) ground->SetColor(Lerp(sprites->GetGemColor(row->GetWrestlerClass()), kNight, kShade));
    }
    Write(talentText, ZQXLocalization::GetFormattedNumber(talent));

    const Ptr<BossBreakerData> known = breaker.empty() ? nullptr : BossBreakerDataManager::Instance().GetData(breaker);
    Switch(breakerPart, bool(known));
    if (known && breakerIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(known->icon(), breakerIcon);
    Write(breakerLevelText, LevelText(breakerLevel));
}

std::string LobbySuperstar::LevelText(int level)
{
    return ZQXLocalization::Get("!!R53_BOSS_BREAKER_LEVEL") + " " + (level > 0 ? std::to_string(level) : "-");
}
