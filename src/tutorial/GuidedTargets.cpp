#include "tutorial/GuidedTargets.h"

#include "app/home/ScreenQueries.h"
#include "battle/hud/AbilityPopupController.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "gacha/loot/GachaTileScript_r7.h"
#include "ui/stack/UIManager.h"

static constexpr struct {
    std::string_view name, path;
} kTargets[] = {
    {"BTN_ABILITY_BUTTON", "AbilityTray_Player"},
    {"BTN_USE", "Buttons/Use"},
    {"BTN_VICTORY_CONTINUE", "Bar/Big"},
    {"BTN_NAMEINPUT_OKAY", "Buttons/Ok"},
    {"BTN_LOOT", "Tabs/Loot"},
    {"BTN_HOME_CAREER", "Modes/Career"},
    {"BTN_BATTLE_HOME", "Tabs/Fight"},
    {"BTN_BUY_GACHA_1", "Packs/1"},
    {"BTN_GACHA_OKAY", "BottomBar/Button_OK"},
    {"BTN_GO", "Panel/Buttons/Go"},
    {"BTN_BATTLE", "Foot/Buttons/Fight"},
    {"BTN_HOME", "Bar/Home"},
};

Ref<SceneObject> FindGuidedTarget(std::string_view name)
{
    if (name.starts_with("ABL_")) {
        const Ref<AbilityPopupController> popup = FindScreen<AbilityPopupController>();
        return popup ? popup->GetSpawnNodeAbility(std::string(name.substr(4))) : nullptr;
    }
    if (name == "BTN_PREMIUM_SS_GACHA") {
        const Ref<GachaTileScript_r7> tile = FindFirst<GachaTileScript_r7>();
        return tile ? Ref<SceneObject>(&tile->GetObject()) : nullptr;
    }
    for (const auto& target : kTargets)
        if (target.name == name) return FindObject(target.path);
    return FindObject(name);
}
