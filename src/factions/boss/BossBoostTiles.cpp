#include "factions/boss/BossBoostTiles.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/PlayerBoostData.h"
#include "factions/boss/ScoutBoostItem.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossBoostTile)
{
    FIELDS(icon, valueText)
    BUTTONS(OnClickIcon)
}
DESCRIBE(FBRoomSlidePlayerBoostTile_R53) { OPTIONAL_FIELDS(m_BuffEffective_go, m_BuffWeak_go, unlockLevelTxt) }
DESCRIBE(FBRoomSlideScoutingBoostTile_R53) {}

static constexpr float kMissing = 0.4f; // how much one sees of a boost that does not count

void BossBoostTile::Show(const std::string& path, const Ptr<BuffData>& buff, const std::string& value, const std::string& more)
{
    m_words = buff ? buff->Desc + more : "";
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, icon);
    Write(valueText, value);
}

void BossBoostTile::OnClickIcon()
{
    if (!m_words.empty()) UIToolTipController::Instance()->Show(Ref<SceneObject>(&GetObject()), {}, m_words);
}

void FBRoomSlidePlayerBoostTile_R53::Populate(const PlayerBoostData& attribute, Level level)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    const Ptr<BossItem> first = events ? events->GetMinimumLevelBossByAttribute(attribute.ID) : nullptr;
    const bool tellsLevel = level == Level::IsTold && first;
    const Ptr<BuffData> buff = BossItem::MakeAttributeBuff(attribute);
    Show(attribute.Icon(), buff, buff ? ScoutBoostItem::TextOfValue(*buff, buff->Value) : "",
        tellsLevel ? "\n\n" + ZQXLocalization::Fill("!!R53_UNLOCK_AT_BOSS_LEVEL", first->Form->Diff) : "");
    Switch(m_BuffEffective_go, buff && buff->Value > 0);
    Switch(m_BuffWeak_go, buff && buff->Value <= 0);
    if (unlockLevelTxt) unlockLevelTxt->GetObject().GetParent()->SetActive(tellsLevel); // with its plate
    if (tellsLevel) Write(unlockLevelTxt, ZQXLocalization::Fill("!!R53_AT_LVL", first->Form->Diff));
}

void FBRoomSlideScoutingBoostTile_R53::Show(const ScoutBoostInfo& boost, const std::string& value)
{
    const ScoutBoostItem& item = *boost.scoutBoostItem;
    BossBoostTile::Show(item.Form ? item.Form->Icon : "", item.buffData, value);
    if (const Ref<CanvasGroup> look = GetComponent<CanvasGroup>()) look->SetAlpha(boost.isMissing ? kMissing : 1);
}
void FBRoomSlideScoutingBoostTile_R53::InitTileForSetupScreen(const ScoutBoostInfo& boost) { Show(boost, boost.boostValue()); }
void FBRoomSlideScoutingBoostTile_R53::Populate(const ScoutBoostInfo& boost)
{
    const Ptr<BuffData>& buff = boost.scoutBoostItem->buffData;
    Show(boost, buff ? ScoutBoostItem::TextOfValue(*buff, buff->Value) : "");
}
