#include "events/mail/MailRewardRewardItemTileScript.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "superstars/rows/PosterData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MailRewardRewardItemTileScript)
{
    FIELDS(ItemImage, Amount, TPValue, RarityParent, RarityStars, shardFrame, beltItemDisplayPrefab, runeItemDisplayPrefab, displayParent,
        NewRarityStar, TxtNewRarityStar)
    OPTIONAL_FIELDS(SwagStoreTag)
    BUTTONS(OnTap)
}

void MailRewardRewardItemTileScript::Populate(const std::string& reward, bool isOfFactionLevel)
{
    ResetElements();
    ItemManager::SetRewardIconTexture(&GetObject(), reward, isOfFactionLevel, /*beltScale=*/1, /*runeScale=*/1);
}

void MailRewardRewardItemTileScript::ResetElements()
{
    Reward = nullptr;
    beltGenerator = nullptr;
    buffRuneGenerator = nullptr;
    m_skillRune = nullptr;
    RewardType = ClaimableRewardType::Normal;
    Switch(ItemImage, true);
    Switch(beltItemDisplay, false);
    Switch(runeItemDisplay, false);
    Switch(SwagStoreTag, false);
    Switch(RarityParent, false);
    Switch(NewRarityStar, false);
    Switch(TPValue, false);
    Switch(shardFrame, false);
}

void MailRewardRewardItemTileScript::ShowSwagStoreTag() { Switch(SwagStoreTag, true); }

// ---- Belts and runes

BeltItemDisplayController_R39& MailRewardRewardItemTileScript::ShowBelt(float scale)
{
    if (!beltItemDisplay) beltItemDisplay = Instantiate(beltItemDisplayPrefab, displayParent);
    beltItemDisplay->GetTransform().SetLocalPosition({});
    beltItemDisplay->GetTransform().SetLocalScale({scale, scale, 1});
    Switch(ItemImage, false);
    Switch(beltItemDisplay, true);
    return *beltItemDisplay;
}

RuneTileScript_R39& MailRewardRewardItemTileScript::ShowRune(float scale)
{
    if (!runeItemDisplay) runeItemDisplay = Instantiate(runeItemDisplayPrefab, displayParent);
    runeItemDisplay->GetTransform().SetLocalPosition({});
    runeItemDisplay->GetTransform().SetLocalScale({scale, scale, 1});
    Switch(ItemImage, false);
    Switch(runeItemDisplay, true);
    return *runeItemDisplay;
}

void MailRewardRewardItemTileScript::PopulateBeltRuneItem(const Value& record, float beltScale, float runeScale)
{
    const int type = TFUtils::LoadInt(record, "Type", 0);
    constexpr int kBelt = 1;
    const Callback<> explain = Bind(this, &MailRewardRewardItemTileScript::OnTap);
    Guarded("a belt or rune in the mail", [&] {
        if (type == kBelt) {
            const auto belt = New<BeltItem_R39>(record);
            ShowBelt(beltScale).Populate(belt, explain);
            RewardType = ClaimableRewardType::Belt;
        } else if (type == int(RuneType::Buff) || type == int(RuneType::Skill)) {
            const auto rune = New<RuneItem_R39>(record);
            ShowRune(runeScale).Populate(rune, explain);
            RewardType = ClaimableRewardType::Rune;
        }
    });
}

void MailRewardRewardItemTileScript::PopulateBeltRuneItem(
    const Ptr<BeltGeneratorData>& belt, const Ptr<BuffRuneGeneratorData>& rune, const Ptr<RuneData>& skillRune, float beltScale)
{
    beltGenerator = belt;
    buffRuneGenerator = rune;
    m_skillRune = skillRune;
    const Callback<> explain = Bind(this, &MailRewardRewardItemTileScript::OnTap);
    if (belt) ShowBelt(beltScale).PopulateGenerator(belt, explain);
    else if (rune) ShowRune(1).PopulateGenerator(rune, explain);
    else if (skillRune) ShowRune(1).Populate(skillRune, explain);
}

// ---- The tap

void MailRewardRewardItemTileScript::OnTap()
{
    const auto explain = [](auto thing) { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<InventoryItem>(std::move(thing))); };
    if (Reward && Reward->IsSSPoster())
        UIManager::Instance()->QueuePush("frontEnd_poster_detail",
            New<ScreenInfo>(ScreenInfo{{"poster", Reward->ItemRewarded->Poster}, {"showCurrent", true}}), /*showOnTop=*/true);
    else if (Reward) InventoryModalsScript::ShowReward(Reward);
    else if (beltGenerator) explain(beltGenerator);
    else if (buffRuneGenerator) explain(buffRuneGenerator);
    else if (m_skillRune) explain(m_skillRune);
    else if (RewardType == ClaimableRewardType::Belt) beltItemDisplay->OnShowBeltPopupDetails();
    else if (RewardType == ClaimableRewardType::Rune) explain(runeItemDisplay->RuneItem);
}
