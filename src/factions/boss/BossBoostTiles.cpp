#include "factions/boss/BossBoostTiles.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossItem.h"
#include "factions/headquarters/PlayerBoostData.h"
#include "factions/headquarters/ScoutBoostItem.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossBoostTile)
{
    FIELDS(icon, valueText)
    BUTTONS(OnClickIcon)
}
DESCRIBE(FBRoomSlidePlayerBoostTile_R53) {}
DESCRIBE(FBRoomSlideScoutingBoostTile_R53) {}

static constexpr float kMissing = 0.4f; // how much one sees of a boost that does not count

void BossBoostTile::Show(const std::string& path, const Ptr<BuffData>& buff, const std::string& value)
{
    m_buff = buff;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, icon);
    Write(valueText, value);
}

void BossBoostTile::OnClickIcon()
{
    if (m_buff) UIToolTipController::Instance()->Show(Ref<SceneObject>(&GetObject()), {}, m_buff->Desc);
}

void FBRoomSlidePlayerBoostTile_R53::Populate(const PlayerBoostData& attribute)
{
    const Ptr<BuffData> buff = BossItem::MakeAttributeBuff(attribute);
    Show(attribute.Icon(), buff, buff ? ScoutBoostItem::TextOfValue(*buff, buff->Value) : "");
}

void FBRoomSlideScoutingBoostTile_R53::InitTileForSetupScreen(const ScoutBoostInfo& boost)
{
    const ScoutBoostItem& item = *boost.scoutBoostItem;
    Show(item.Form ? item.Form->Icon : "", item.buffData, boost.boostValue());
    if (const Ref<CanvasGroup> look = GetComponent<CanvasGroup>()) look->SetAlpha(boost.isMissing ? kMissing : 1);
}
