#include "battle/rules/panels/BattleRuleRow.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/GemColors.h"
#include "core/EngineExtensions.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(BattleRuleRow) { FIELDS(icon, titleText, valueText) }

void BattleRuleRow::Show(std::string_view title, std::string_view value)
{
    titleText->SetText(title);
    valueText->SetText(value);
}

void BattleRuleRow::ShowShape(std::string_view shape, GemType color)
{
    icon->SetSprite(ZQXResourceManager::LoadResource<Sprite>("Shapes/" + std::string(shape)));
    icon->SetColor(ColorsOf(color).onText);
}

void BattleRuleRow::LoadIcon(const std::string& path)
{
    if (!path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, icon);
}

void ClearLines(const SceneObject& list) { EngineExtensions::DestroyAllChildren(list); }
