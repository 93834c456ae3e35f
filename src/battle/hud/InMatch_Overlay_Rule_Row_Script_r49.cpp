#include "battle/hud/InMatch_Overlay_Rule_Row_Script_r49.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "core/EngineExtensions.h"
#include "engine/core/Numbers.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr float kRoomBetweenTwo = 50;

DESCRIBE(InMatch_Overlay_Rule_Row_Script_r49) { FIELDS(ruleTemplate, content, horizontalLayoutGroup) }
DESCRIBE(InMatch_Overlay_Rule_Script_r49) { FIELDS(ruleDescriptionLbl, rulePointLbl, icon, specificIcon) }

void InMatch_Overlay_Rule_Row_Script_r49::Populate(const List<Ptr<BattleScoreItem>>& rules, bool isFirstRow)
{
    if (isFirstRow && horizontalLayoutGroup) horizontalLayoutGroup->SetSpacing(rules.size() == 2 ? kRoomBetweenTwo : 0);
    for (const Ptr<BattleScoreItem>& rule : rules) {
        const Ref<SceneObject> tile = EngineExtensions::InstantiateAsChild(content, ruleTemplate);
        if (const auto script = tile ? tile->GetComponent<InMatch_Overlay_Rule_Script_r49>() : nullptr) script->Populate(rule);
    }
}

void InMatch_Overlay_Rule_Script_r49::Populate(const Ptr<BattleScoreItem>& rule)
{
    if (!rule || !rule->Form) return;
    Ptr<Sprite> specific;
    const std::string path = BattleScoreManager::GetODLPathForRosterFilter(*rule->Form, specific);
    Switch(specificIcon, bool(specific));
    if (specificIcon && specific) specificIcon->SetSprite(specific);
    if (icon)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(
            path, icon, Bind(icon.get(), [](Image& image, const Ptr<Texture>& texture) { image.GetObject().SetActive(bool(texture)); }));
    Write(ruleDescriptionLbl, BattleScoreManager::GetMethodTitle(*rule->Form));
    Write(rulePointLbl, Grouped(rule->Score()));
}
