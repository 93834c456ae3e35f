#include "battle/hud/BattleStrapBonusTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleStrapBonusTileScript) { FIELDS(Icon, TweenShow, descriptionText, ObjIcon, ObjStrapbonus) }

void BattleStrapBonusTileScript::Populate(const Ptr<BuffData>& buff)
{
    buffData = buff;
    Switch(ObjStrapbonus, false);
    if (!Icon || buff->IconName.empty()) return;
    if (const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(buff->IconName)) Icon->SetSprite(sprite);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(buff->IconName, Icon);
}

void BattleStrapBonusTileScript::SetActive()
{
    Switch(descriptionText, true);
    Switch(ObjIcon, true);
    Switch(ObjStrapbonus, true);
    if (TweenShow) TweenShow->PlayWithCallback(Bind(this, [](BattleStrapBonusTileScript& self) { Switch(self.descriptionText, false); }));
}

void BattleStrapBonusTileScript::NotActive()
{
    Switch(descriptionText, false);
    Switch(ObjIcon, false);
    Switch(ObjStrapbonus, false);
}
