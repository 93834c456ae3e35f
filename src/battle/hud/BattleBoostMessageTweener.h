#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class RoutineQueue;
class UITweenController;
class ZQXText;
struct MoveSuppressionInfo;

// Shows the messages of boosts, one after the other. Each kind has a panel for each side: the lists hold the user's first.
class BattleBoostMessageTweener : public Component {
    COMPONENT(BattleBoostMessageTweener, Component)
public:
    // How a blow was changed: by how much, what is left of it and what it was, of gems and of moves.
    struct Blow {
        BuffTargetType target = BuffTargetType::Both;
        int gemDamage = 0, gemOrigin = 0;
        int moveDamage = 0, moveOrigin = 0;
    };

    void QueuReduction(bool isPlayer, int realDamage, int damageOrigin, bool isGemDam);
    void QueuDamCapped(bool isPlayer, int moveLeft, BuffParamType paramType, float cappedValue, const Blow& blow); // -1: no end
    void QueueDamReflected(bool isPlayer, int moveLeft, int reflectedDamage, float reflectedPercent, const Blow& blow);
    void QueueMoveSuppressed(bool isPlayer, const Ptr<List<MoveSuppressionInfo>>& moves); // read when its turn comes
    void QueueKickoutDmg(bool isPlayer, int value);
    void QueueCreateRandomGemColor(bool isPlayer, const std::string& message);
    void QueueMPDeduct(bool isPlayer, const Map<GemType, int>& points);
    void QueueGemGenerate(bool isPlayer, const std::string& text, const List<Ref<Transform>>& targets);
    void QueueMoveGenerate(bool isPlayer, const std::string& text, const List<Ref<Transform>>& targets, bool isSCGMove);
    void QueueNormalMessage(int side, const std::string& title, const std::string& text, float seconds);

    // The panels, at once. These two stay until somebody hides them; the others go with their message.
    void ActiveKickoutDmg(bool isActive);
    void ActiveCreateGemColor(int side, bool isActive);
    void ActiveMPReduced(bool isActive) { SwitchAll(mpReduceGroup, isActive); }
    void ActiveGemGenerate(bool isActive, int side);
    void ActiveMoveGenerate(bool isActive, int side);
    void ActiveSuppressed(bool isActive);
    void ActiveDamcap(bool isActive) { SwitchAll(damCappedGroup, isActive); }
    void ActiveReflected(bool isActive) { SwitchAll(reflectedGroup, isActive); }
    void ActiveDamReduce(bool isActive) { SwitchAll(damReduceGroup, isActive); }
    void ActiveUINormalMessage(bool isActive) { SwitchAll(groupNormalMessage, isActive); }

    void OnCreated() override;
    void OnFirstFrame() override;

    template <class T>
    using PerSide = List<Ref<T>>;
    Ref<ZQXText> bigTitleText;
    Ref<UITweenController> bigTitleMessageTween;
    PerSide<SceneObject> kickoutDmgGroup, damReduceGroup, mpReduceGroup, gemGenerateGroup, moveGenerateGroup, damCappedGroup,
        reflectedGroup, suppressedGroup, groupNormalMessage, groupCreateGemMessage;
    PerSide<UITweenController> kickoutDmgTween, damReduceTween, mpReduceTween, gemGenerateTween, moveGenerateTween, damCapTween,
        reflectedTween, suppressedTween, tweenNormalMessage, tweenCreateGemMessage;
    PerSide<ZQXText> kickoutDmgTitleText, kickoutDmgText, reduceTitleText, reduceText, mpReduceText, gemGenerateText, moveGenerateText,
        moveNameText, damCappedTextGem, damCappedTextMove, damCappedTextTotal, damCappedMoveLeft, reflectedTextGem, reflectedTextMove,
        reflectedTextTotal, reflectedMoveLeft, reflectedDamageText, titleTextNormalMessage, textNormalMessage, titleTextCreateGemMessage,
        textCreateGemMessage;
    List<Ref<ZQXText>> suppressedTextListPlayer, suppressedTextListOpponent; // a line for each move
    float awaitTime = 0.5f;                                                  // s behind each message

private:
    struct Panel {
        PerSide<SceneObject> BattleBoostMessageTweener::* group;
        PerSide<UITweenController> BattleBoostMessageTweener::* tween;
    };
    // The texts of a blow, and those of one that has lost nothing.
    struct BlowKeys {
        const char *gem, *wholeGem, *move, *wholeMove;
    };
    static void SwitchAll(const PerSide<SceneObject>& groups, bool isActive);
    void Enqueue(Routine message);
    void Open(const Panel& panel, size_t side, float seconds);
    Routine Present(Panel panel, size_t side, float seconds, float rest = 0.2f);
    void WriteBlow(
        const Blow& blow, const std::string& percent, const BlowKeys& keys, const Ref<ZQXText>& gemLine, const Ref<ZQXText>& moveLine);

    Routine PopulateReduction(size_t side, int realDamage, int damageOrigin, bool isGemDam);
    Routine PopulateDamCapped(size_t side, int moveLeft, BuffParamType paramType, float cappedValue, Blow blow);
    Routine PopulateDamReflected(size_t side, int moveLeft, int reflectedDamage, float reflectedPercent, Blow blow);
    Routine PopulateMoveSuppressed(size_t side, Ptr<List<MoveSuppressionInfo>> moves);
    Routine PopulateKickoutDmg(size_t side, int value);
    Routine PopulateCreateRandomGemColor(size_t side, std::string message);
    Routine PopulateMPDeduct(size_t side, Map<GemType, int> points);
    Routine PopulateGemGenerate(size_t side, std::string text, List<Ref<Transform>> targets);
    Routine PopulateMoveGenerate(size_t side, std::string text, List<Ref<Transform>> targets, bool isSCGMove);
    Routine SetupUINormalMessage(size_t side, std::string title, std::string text, float seconds);
    Routine LightTargets(List<Ref<Transform>> targets);

    Ptr<RoutineQueue> routineQueue;
};
