#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BuffData;
class Image;
class Sprite;
class UITweenController;
class ZQXText;
enum class BuffEffectType : int;

// One effect that a tile shows; several with the same picture share one.
struct BattleBoostData {
    std::string id; // empty for the one effect of a damage cap or of thorns
    int turnLeft = 0;
    std::string desc;  // a text key, or empty
    std::string value; // what stands in that text, with ":" between; only of bosses
    bool isBossBuff = false;
};

// An icon in a side's row of buffs, with the turns that are left. A tap tells more.
class BattleBoostTileScript : public Component {
    COMPONENT(BattleBoostTileScript, Component)
public:
    static constexpr int kNoEnd = -1, kLongest = INT32_MAX; // both show as "∞"

    void Populate(const Ptr<BuffData>& buff, bool isOnPlayerSide, bool isBuff);
    // Of a condition, or of a boss.
    struct Look {
        int side = 0;
        std::string iconName, desc;
        int retries = 0; // of a picture that has to be downloaded
        bool isBuff = true, isBossBuff = false;
    };
    void Populate_R41(const Look& look);

    int turnLeft() const;                              // of all its effects together
    void SetTurnLeft(const std::string& id, int turn); // 0 ends a known effect
    void SetAllTurnLeft(int turn);
    void UpdateBattleBoostData(const BattleBoostData& effect); // adds an unknown one, with no turns yet
    void UpdateTurnLeft_R41(int turnLeft, bool checkAnimDescLbl, const std::string& id, bool isBossBuff); // without an id: all
    void RefreshTurnLeft(int turnLeft, const std::string& id);
    void RefreshTurnLeft(const std::string& id); // to what the buff has left
    void UpdateTurnLeft(const std::string& id, int turn);

    void SetActive(bool isBossBuff); // it acts now
    void SetInActive();
    void PlayActiveBuff();
    void ShowBuffInfo();
    // What a boss's effect does, and how many there are. Equal effects add up.
    struct BossMessage {
        std::string description, stack;
    };
    BossMessage BuildBossBattleMessage(const BattleBoostData& effect) const;
    BuffEffectType GetBuffEffectType() const;        // None without a buff
    std::string TextOf(const std::string& id) const; // of a boss's or a breaker's effect
    const Ptr<BuffData>& GetBuffData() const { return buffData; }
    Ref<Transform> IconTransform() const;

    Ref<Image> Icon, turnLeftBadgeIcon, bgBuffIcon;
    Ref<ZQXText> turnLeftText, descriptionText, descriptionBossText, descriptionStackText;
    Ref<UITweenController> tweenIcon, tweenBossDesc, tweenStack, tweenDebuffDecrease;
    Ref<SceneObject> ringEffect;
    Ptr<Sprite> bgBuff, bgDeBuff;
    Ref<Transform> toolTipPosition;
    bool isOnPlayerSide = false;
    bool isBuff = true;
    Map<std::string, BattleBoostData> battleBoostDict;

private:
    void LoadBoostIcon(const std::string& iconName);
    void LoadBoostIconWithRetry(const std::string& iconName, int retries);
    void ShowTurns(int turns);
    void SilenceNeighbours() const;
    void ShowBossMessage(const std::string& id);

    Ptr<BuffData> buffData;
    int cachedStack = 1; // a single one is no heap
};
