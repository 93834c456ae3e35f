/*
 * Fills the help panel for the gem in a cell, opens it and closes it again. ShowGemInfo builds a
 * title and a description from the gem, the data of its type and its visible modifier, and hands
 * both to the panel. gemInfoShown remembers whether the panel is open, so the sound filters change
 * on opening and closing, while the texts may be replaced in between.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "superstars/model/AbilityItem.h"

using Hud = BattleHudControllerUI_R50;

// ---- The texts

static Ptr<GemModifierData> VisibleModifierOf(const PZGameBlockUI_R50& gem)
{
    // A modifier that is not visible counts as none, and ShowGemInfo then takes the title from the
    // data of the gem's type.
    const Ptr<GemModifierData> row = gem.gemModifierData;
    return row && GemModifierDataManager::IsGemModifierVisible(gem.gemModifier, gem.ownerPlayerIndex) ? row : nullptr;
}

// What the modifier does, to the side that plays first of all.
static std::string DescribeModifier(const PZGameBlockUI_R50& gem, const GemModifierData& modifier, PlayerType side)
{
    const Ptr<AbilityItem> move = gem.gemModifierAbilityState ? gem.gemModifierAbilityState->Item : nullptr;
    const float levelGrowth = move ? move->LevelGrowth() : 0;
    // The first side that the modifier affects and that has a text wins, so at most one
    // description is returned. If the text for side is empty, the loop goes on to -side.
    for (const auto& [affected, description] :
        {std::pair(side, modifier.Description_AffectsSelf()), {-side, modifier.Description_AffectsOpponent()}})
        if (modifier.AffectsPlayer(int(affected), gem.ownerPlayerIndex) && !description.empty())
            return "\n\n" + modifier.GetParsedDescription_AffectsPlayer_R50(description, gem, levelGrowth);
    return "";
}

static std::string Describe(
    const PZGameBlockUI_R50& gem, const Ptr<GemData>& row, const Ptr<GemModifierData>& modifier, const Ptr<PlayerState>& playing)
{
    // The damage line comes first for every gem. The other parts bring their own line breaks in
    // front, so a missing part leaves no gap.
    std::string text = ZQXLocalization::Get("!!DAMAGE_FOR_GEM_DESC") + " " + gem.GetDamageString(playing);
    if (const std::string own = row ? row->Description() : ""; !own.empty()) text += "\n\n" + own;
    if (gem.isFreezeGem) text += "\n" + ZQXLocalization::Get("!!R48_FREEZE_GEM_PREVENT_MOD_DESC");
    // The modifier is described from the side of the playing one; with nobody playing it is left
    // out.
    if (modifier && playing) text += DescribeModifier(gem, *modifier, playing->Type);
    return text;
}

// ---- Showing them; music and sounds are muffled meanwhile

void Hud::ShowGemInfo(const Cell& cell)
{
    const Ref<PZGameBlockUI_R50> gem = cell ? cell->block : nullptr;
    const Ref<AbilityHelp_R50> help = abilityHelp();
    if (!gem || !help) return;
    const Ptr<GemData> row = gem->gemType != GemType::None ? GemDataManager::Instance().GetDataByGemType(gem->gemType) : nullptr;
    const Ptr<GemModifierData> modifier = VisibleModifierOf(*gem);
    // The modifier's name goes before that of the gem type. With neither of them the title is not
    // touched.
    if (modifier || row) {
        const std::string title = modifier ? modifier->DisplayName() : row->DisplayName();
        help->SetGemInfoTitle(gem->isFreezeGem ? title + " " + ZQXLocalization::Get("!!FROZEN") : title);
    }
    help->SetGemInfoDesc(Describe(*gem, row, modifier, LKGame_R50::Playing()));
    // When another gem is shown while the panel is open, exchange returns true, and the opening
    // sound is not played again.
    if (!std::exchange(gemInfoShown, true)) {
        MuffleSounds(true);
        help->ShowGemInfo(true);
    }
    help->ShowConfirmButton(true, true);
    help->ShowClearButton(false);
    help->ShowTally(false, 0);
}

void Hud::HideGemInfo()
{
    // Hiding twice does no harm, as the second call ends here. The sounds are restored even if the
    // panel no longer exists.
    if (!std::exchange(gemInfoShown, false)) return;
    MuffleSounds(false);
    if (const Ref<AbilityHelp_R50> help = abilityHelp()) help->ShowGemInfo(false);
}

void Hud::MuffleSounds(bool muffle)
{
    // 22000 Hz lies above human hearing, so the music comes through whole again.
    SetMusicFilter(muffle ? 5500 : 22000); // Hz
    SetSFXFilter(muffle ? 4500 : 16755);
    if (const Ref<AudioSource> source = GetComponent<AudioSource>()) source->PlayOneShot(muffle ? GemInfoShowSound : GemInfoHideSound);
}

void Hud::ShowReshuffleMessage()
{
    if (BattleMessagesController::HasInstance()) BattleMessagesController::Instance()->PlayReshuffle();
}
