#include "analytics/PretendedFilm.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Routine.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Services.h"
#include "engine/ui/Text.h"

DESCRIBE(PretendedFilm) { FIELDS(countdown) }

static const bool s_plays = [] {
    Adverts::playFilm = &PretendedFilm::Play;
    return true;
}();

void PretendedFilm::Play(Callback<bool> watched)
{
    const Ref<PretendedFilm> film = Instantiate(ZQXResourceManager::LoadTemplate("Prefabs/Popup/Film"))->GetComponent<PretendedFilm>();
    film->m_watched = std::move(watched);
    film->m_lock.emplace();
    film->StartRoutine(film->CountDown());
}

Routine PretendedFilm::CountDown()
{
    for (int left = Adverts::filmLength; left > 0; --left) {
        countdown->SetText(ZQXLocalization::Fill("!!PRETENDED_FILM_COUNTDOWN", left));
        co_await RealSeconds(1);
    }
    End(true);
    DestroySoon(&GetObject());
}

void PretendedFilm::End(bool isWhole)
{
    m_lock.reset();
    if (m_watched) std::exchange(m_watched, nullptr)(isWhole);
}

void PretendedFilm::OnDestroyed() { End(false); } // the game has started anew meanwhile
