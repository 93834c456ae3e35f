#pragma once
#include "battle/rules/Enums.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"

class AudioClip;
class PZGameBlockUI_R50;
class PZGameGemModifierIcon;
class PZGameGridCellUI_R50;
class Sprite;
class UITweenController;

// Shows where a move takes effect: its icon appears, copies of it fly to the targets and stay there as stamps. Those on gems
// stay until the gem goes or changes, those on the display until the effect is over.
class BattleHudAbilityEffectsController_R50 : public Singleton<BattleHudAbilityEffectsController_R50> {
    COMPONENT(BattleHudAbilityEffectsController_R50, Singleton<BattleHudAbilityEffectsController_R50>)
public:
    ENUM_IN_CLASS(StampTargetEnum, Ability = 0, PinMeter, PinCount)

    // Steps of the battle server.
    void PlayStampEffectSequenceCo(const std::string& data, Completion<> done);
    void ShowStampEffectNonBoard_R50(const std::string& data, Completion<> done);
    // The same without stamps, before gems change their colour.
    Routine StampEffectSequenceCo(bool forceDestroy);

    void DestroyStampsOnBoard_R50(const Ref<PZGameBlockUI_R50>& gem);
    void DestroyNonPuzzleStamps(bool forceDestroyAll);
    // The copy of a consumable's tile that flies while it is used; it bursts when the turn goes on.
    void DestroyUsedConsumableUI() { DestroyDupTile(); }
    void DestroyDupTile();
    void SpawnDestroyConsumableFX();
    // Without a source from the point where moves take effect.
    void GlowEffectFly(const Ref<Transform>& destination, const Ref<Transform>& source, float flyTime);

    Ref<SceneObject> ConsumableDupTile;
    bool DisableStampEffect = false;

    Ref<PZGameGemModifierIcon> GemIcon;
    Ref<SceneObject> ConsumableTileDestroyVFX, StampEffectFlyTemplate, StampEffectStampTemplate, glowFlyFX;
    Ref<UITweenController> StampEffectStartShow, StampEffectStartHide;
    Ptr<AudioClip> DestroySound, BurstSound;
    float MinimumFlyTime = 0.2f, FlyInterval = 0.2f, DestroyDelayAfterStamp = 0.5f, TargetScale = 0.67f;

    void OnCreated() override;
    void OnFrame() override;

private:
    // A mark of the running or of an earlier effect.
    struct Stamp {
        Ref<PZGameGridCellUI_R50> cell; // none for what lies off the board
        Ref<SceneObject> target;
        Vector3 place; // without a target
        Ref<SceneObject> object;
    };
    // What start icon, copies and stamps show.
    struct Look {
        Ptr<Sprite> icon; // none: that of the move
    };
    Look LookFor(bool spawnsModifier, bool changesColors, GemModifier modifier, int counter) const;
    void ShowIcon(const Ref<PZGameGemModifierIcon>& icon, const Look& look) const;
    void Begin(List<Stamp> stamps, bool forceDestroy, Look look, Completion<> done);
    Routine Play(List<Stamp> stamps, bool forceDestroy, Look look, Completion<> done);
    void FlyTo(const Ref<SceneObject>& object, Vector3 end, float seconds, Callback<> landed) const;
    void Land(Stamp stamp, const Look& look, const Ref<SceneObject>& copy, const Ptr<int>& flying);
    void CutShort();
    List<Ref<SceneObject>> FindTargets(StampTargetEnum kind, PlayerType side, GemType color, int charge) const;
    template <class Matches>
    void RemoveStamps(Matches matches);

    List<Stamp> m_stamps; // those that have landed
    RoutineHandle m_play;
    Completion<> m_done; // of the step that is shown
};
