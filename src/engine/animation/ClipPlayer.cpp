#include "engine/animation/ClipPlayer.h"

DESCRIBE(ClipPlayer)
{
    LOOK("Helper");
    FIELDS(m_clips, m_playsWhenEnabled)
}

List<ClipPlayer::Track>& ClipPlayer::Tracks()
{
    if (m_tracks.size() == m_clips.size()) return m_tracks;
    m_clips.RemoveIf([](const Ptr<AnimationClip>& clip) { return !clip; }); // a template may name one that is missing
    for (size_t i = m_tracks.size(); i < m_clips.size(); i++) m_tracks.Add({.clip = m_clips[i], .loop = m_clips[i]->Loops()});
    return m_tracks;
}

void ClipPlayer::Add(const Ptr<AnimationClip>& clip)
{
    if (clip) m_clips.Add(clip);
}

ClipPlayer::Track* ClipPlayer::Find(std::string_view name)
{
    for (Track& track : Tracks())
        if (name.empty() || track.clip->GetName() == name) return &track;
    return nullptr;
}

bool ClipPlayer::Play(std::string_view name)
{
    Track* track = Find(name);
    if (!track) return false;
    Stop();
    track->normalizedTime = 0;
    track->weight = 1;
    track->enabled = true;
    return true;
}

void ClipPlayer::Stop(std::string_view name)
{
    for (Track& track : m_tracks)
        if (name.empty() || track.clip->GetName() == name) track.enabled = false;
}

bool ClipPlayer::IsPlaying(std::string_view name) const
{
    return m_tracks.Any([name](const Track& track) { return track.enabled && (name.empty() || track.clip->GetName() == name); });
}

void ClipPlayer::OnEnabled()
{
    SteppedAnimation::OnEnabled();
    if (m_playsWhenEnabled && !IsPlaying()) Play();
}

void ClipPlayer::Step(float seconds)
{
    if (!IsPlaying()) return;
    Sample();
    for (size_t i = 0; i < m_tracks.size(); i++) {
        Track& track = m_tracks[i];
        if (!track.enabled) continue;
        const Ptr<AnimationClip> clip = track.clip;
        const float from = track.normalizedTime;
        const float to = AnimationClip::Advance(from, seconds * track.speed / std::max(clip->GetLength(), 0.001f));
        track.normalizedTime = to;
        if (to >= 1 && !track.loop) {
            track.normalizedTime = 1;
            Sample();
            m_tracks[i].enabled = false;
        } else if (to >= 1 && !clip->Loops()) {
            track.normalizedTime = 0; // the track loops, though its clip would stay at the end
        }
        clip->CallEvents(GetObject(), from, to);
        if (!IsComponentRunning()) return;
    }
}

void ClipPlayer::Sample()
{
    m_poser.Begin();
    for (const Track& track : Tracks())
        if (track.enabled) m_poser.Add(GetObject(), track.clip, track.normalizedTime, track.weight);
    m_poser.Write();
}
