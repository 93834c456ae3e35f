#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AbilityFillTileScript;
class AbilityState;
class HeroPortraitScript;

// The moves of one side's combatant in the ring. A tap opens the popup that tells about them.
class AbilityTrayScript : public Component {
    COMPONENT(AbilityTrayScript, Component)
public:
    void Populate(PlayerType side);
    bool InitSuppressionBuff(PlayerType side, const List<Ptr<AbilityState>>& moves); // true when a move is suppressed
    Routine ShowSuppression();
    void ShowNonDefensiveAbilities(bool show);
    void OnAbilityButtonClicked(int side);

    void OnCreated() override;

    static inline bool abilityPopupDisabled = false; // by tutorials
    Ref<SceneObject> FillTileTemplate;
    PlayerType player = PlayerType::User;
    List<Ref<Transform>> AbilitySlots;
    List<Ref<SceneObject>> SlotCells; // hold the slots; one without a move is away, so that the others fill the row
    bool isSuppression = false;
    List<Ref<AbilityFillTileScript>> TileScripts; // by slot

private:
    void PutSlotsToRest();

    struct Pose {
        Vector3 position, scale;
    };
    List<Pose> m_rest; // of the slots; a move that is used lifts its own
};

// Marks the icon of a partner's move: matched gems fly to it.
class PartnerAbilityIcon : public Component {
    COMPONENT(PartnerAbilityIcon, Component)
public:
    Ref<HeroPortraitScript> heroPortraitScript;
};
