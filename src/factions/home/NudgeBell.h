#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Map.h"
#include "engine/scene/Component.h"

class ScreenInfo;
class Value;
enum class NudgeType : int;

// The bell on a member of the player's faction in a ranking: calls him to what the ranking is about, rings until he has been called,
// and is pale while he rests.
class NudgeBell : public Component {
    COMPONENT(NudgeBell, Component)
public:
    struct Member {
        std::string id, name;
        uint32_t restsUntil = 0;
    };
    void Show(const Member& member, bool canBeCalled);
    // `question` names the row to the popup that asks first; `rests` hears who rests now, and until when.
    void Call(const Ptr<ScreenInfo>& question, Callback<const std::string&, uint32_t> rests);

    void OnDisabled() override;

    NudgeType kind{};

private:
    bool IsResting() const;
    void Ring();
    void OnNudged(bool success, const Map<std::string, uint32_t>& ends);
    void StopListening(bool success, const Value& reply);

    Member m_member;
    Callback<const std::string&, uint32_t> m_rests;
};
