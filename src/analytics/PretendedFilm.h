#pragma once
#include "core/InputLock.h"
#include "engine/scene/Component.h"

#include <optional>

class Text;

// A desktop has no adverts. In place of a film this page says so, and counts down to its end.
class PretendedFilm : public Component {
    COMPONENT(PretendedFilm, Component)
public:
    static void Play(Callback<bool> watched);

    Ref<Text> countdown;
    void OnDestroyed() override;

private:
    Routine CountDown();
    void End(bool isWhole);

    Callback<bool> m_watched;
    std::optional<InputLock::Hold> m_lock;
};
