#include "battle/hud/PZGameGemModifierIcon.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/Enums.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"

DESCRIBE(PZGameGemModifierIcon) { FIELDS(modifierIcon, modifierShadow) }
DESCRIBE(GemHighlight) {}

void PZGameGemModifierIcon::SetSprite(const Ptr<Sprite>& sprite, bool activate)
{
    if (!modifierIcon) return;
    modifierIcon->SetSprite(sprite);
    if (activate) Switch(modifierIcon, bool(sprite)); // an image without one is a white square
}

void PZGameGemModifierIcon::SetSprite(const Ptr<AbilityData>& move)
{
    const std::string path = move ? std::string(move->MoveCardIconTexture()) : "";
    if (!path.empty()) SetSprite(ZQXResourceManager::LoadResource<Sprite>(path), true);
}

void PZGameGemModifierIcon::SetShadow(const Ptr<Sprite>& sprite, GemType type)
{
    Switch(modifierShadow, bool(sprite));
    if (!modifierShadow || !sprite) return;
    modifierShadow->SetSprite(sprite);
    static const std::pair<GemType, Color> colors[] = {
        {GemType::Black, Color::FromBytes(0x00, 0x00, 0x00, 0xff)},
        {GemType::Blue, Color::FromBytes(0x00, 0x2f, 0x72, 0xff)},
        {GemType::Green, Color::FromBytes(0x00, 0x4d, 0x06, 0xff)},
        {GemType::Loot, Color::FromBytes(0x00, 0x00, 0x00, 0xff)},
        {GemType::Purple, Color::FromBytes(0x46, 0x00, 0x62, 0xff)},
        {GemType::Red, Color::FromBytes(0x74, 0x05, 0x00, 0xff)},
        {GemType::Yellow, Color::FromBytes(0x51, 0x51, 0x00, 0xff)},
    };
    for (const auto& [gem, color] : colors)
        if (gem == type) modifierShadow->SetColor(color);
}
