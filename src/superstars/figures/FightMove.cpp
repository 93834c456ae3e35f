#include "superstars/figures/FightMove.h"

#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

#include <map>

// ---- The file

static const Value& File()
{
    static const Value file = [] {
        std::string text;
        if (!Content::Read("fight", ".json", text)) LogError("The game's moves are missing.");
        return text.empty() ? Value(ValueMap{{"poses", ValueMap()}, {"moves", ValueMap()}}) : Json::Parse(text);
    }();
    return file;
}

void FightMove::Overlay(const Value& from, Key& key)
{
    static constexpr std::string_view kNames[] = {"x", "y", "turn", "face", "hip", "hip", "lean", "head", "near", "near", "far", "far",
        "foot", "foot", "foot2", "foot2", "tip", "bend"};
    static constexpr std::string_view kPoints[] = {
        "hip", "waist", "neck", "crown", "elbow", "hand", "elbow2", "hand2", "knee", "ankle", "knee2", "ankle2", "shoulder", "shoulder2"};
    for (const auto& [name, value] : from.Map()) {
        if (value.IsText()) {
            const auto point = std::ranges::find(kPoints, value.Text());
            if (point == std::end(kPoints)) continue;
            if (name == "near") key.nearOn = int(point - std::begin(kPoints));
            if (name == "far") key.farOn = int(point - std::begin(kPoints));
            continue;
        }
        const auto place = std::ranges::find(kNames, name);
        if (place == std::end(kNames)) continue;
        float* v = key.pose.v + (place - std::begin(kNames));
        if (value.IsList()) {
            v[0] = value[0].To<float>();
            v[1] = value[1].To<float>();
        } else v[0] = value.To<float>();
    }
}

// What a key leaves out stays as it was; a pose sets all but the place.
std::vector<FightMove::Key> FightMove::ReadKeys(const Value& from, const Value& poses)
{
    std::vector<Key> keys;
    FightPose last;
    for (const Value& entry : from.List()) {
        Key key{.time = entry["t"].To<float>(), .pose = last};
        if (const Value* name = entry.Find("pose")) {
            key.pose = {};
            for (int i : {FightPose::X, FightPose::Y, FightPose::Turn, FightPose::Face}) key.pose.v[i] = last.v[i];
            Overlay(poses[name->Text()], key);
        }
        Overlay(entry, key);
        if (const Value* ease = entry.Find("ease"))
            key.ease = ease->Text() == "in"       ? Ease::In
                       : ease->Text() == "out"    ? Ease::Out
                       : ease->Text() == "linear" ? Ease::Linear
                                                  : Ease::Smooth;
        key.front = entry.Find("front") != nullptr;
        last = key.pose;
        keys.push_back(key);
    }
    return keys;
}

FightMove FightMove::Read(std::string_view name, const Value& from)
{
    FightMove move;
    move.length = from["length"].To<float>();
    move.loops = from.Find("loop") != nullptr;
    move.isIdle = name.starts_with("Idle");
    move.isAfterCut = from.Find("cut") != nullptr;
    if (from.Find("joy")) move.mood = FightMood::Joy;
    static constexpr const char* kRoles[] = {"a", "b", "c", "d"};
    for (int role : {Attacker, Defender, Referee, Partner})
        if (const Value* keys = from.Find(kRoles[role])) move.m_keys[role] = ReadKeys(*keys, File()["poses"]);
    if (const Value* camera = from.Find("camera"))
        for (const Value& key : camera->List())
            move.m_shots.push_back({key[0].To<float>(), {key[1].To<float>(), key[2].To<float>(), key[3].To<float>()}});
    if (const Value* hits = from.Find("hits"))
        for (const Value& hit : hits->List())
            move.hits.push_back({hit["t"].To<float>(), hit["shake"].To<float>(), hit["on"].To<std::string>()});
    if (const Value* prop = from.Find("prop")) {
        auto point = [&](const char* name) { return Vector2{(*prop)[name][0].To<float>(), (*prop)[name][1].To<float>()}; };
        move.prop = {.picture = (*prop)["picture"].To<std::string>(), .size = point("size"), .grip = point("grip")};
        move.prop.from = (*prop)["from"].To<float>();
        move.prop.to = move.prop.thrown = move.prop.landed = (*prop)["to"].To<float>();
        if (prop->Find("thrown")) {
            move.prop.thrown = (*prop)["thrown"].To<float>();
            move.prop.landed = (*prop)["landed"].To<float>();
            move.prop.place = point("place");
        }
        move.prop.turns = prop->Find("turns") != nullptr;
    }
    return move;
}

const FightMove* FightMove::Find(std::string_view name)
{
    // All at once: threads that prepare a match ask, too.
    static const std::map<std::string, FightMove, std::less<>> moves = [] {
        std::map<std::string, FightMove, std::less<>> read;
        for (const auto& [move, from] : File()["moves"].Map()) read.emplace(move, Read(move, from));
        return read;
    }();
    const auto known = moves.find(name);
    return known == moves.end() ? nullptr : &known->second;
}

std::string FightMove::NameFor(std::string_view animation)
{
    if (const Value* own = File()["animations"].Find(animation)) return own->To<std::string>();
    const ValueList& others = File()["others"].List();
    uint32_t hash = 2166136261u;
    for (char c : animation) hash = (hash ^ uint8_t(c)) * 16777619u;
    return others.empty() ? std::string() : others[(hash >> 8) % others.size()].To<std::string>();
}

// ---- Poses

float FightMove::Eased(float t, Ease ease)
{
    t = std::clamp(t, 0.0f, 1.0f);
    const float rest = 1 - t;
    switch (ease) {
    case Ease::In: return t * t * t;
    case Ease::Out: return 1 - rest * rest * rest;
    case Ease::Linear: return t;
    case Ease::Smooth: break;
    }
    return t * t * (3 - 2 * t);
}

FightMove::Place FightMove::PlaceAt(Role role, float time) const
{
    const std::vector<Key>& keys = m_keys[role];
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) next++;
    const Key &from = keys[next ? next - 1 : 0], &to = keys[std::min(next, keys.size() - 1)];
    return {from, to, to.time > from.time ? Eased((time - from.time) / (to.time - from.time), to.ease) : 0};
}

bool FightMove::IsAttackerInFront(float time) const { return Has(Attacker) && PlaceAt(Attacker, time).from.front; }

std::pair<float, float> FightMove::LyingTimes(Role role) const
{
    constexpr float kFlat = 60, kOnMat = -100; // degrees, and where the middle of a standing figure would be
    std::pair<float, float> times;
    for (const Key& key : m_keys[role]) {
        const float turn = std::abs(std::remainder(key.pose.v[FightPose::Turn], 360.0f));
        if (turn < kFlat || key.pose.v[FightPose::Y] > kOnMat) continue;
        if (times.second == 0) times.first = key.time;
        times.second = std::max(key.time, 0.01f);
    }
    return times;
}

FightPose FightMove::At(Role role, float time, const FightJoints* other, float height) const
{
    if (!Has(role)) return {};
    const auto [from, to, t] = PlaceAt(role, time);
    FightPose pose;
    for (int i = 0; i < FightPose::Count; i++) pose.v[i] = std::lerp(from.pose.v[i], to.pose.v[i], t);
    pose.v[FightPose::Face] = from.pose.v[FightPose::Face];
    if (!other) return pose;

    // A point of the other in the figure's own space, in which its hands are given.
    auto held = [&](int point) {
        Vector2 own = (other->at[point] - Vector2{pose.v[FightPose::X], pose.v[FightPose::Y]}) / height;
        own.x *= pose.v[FightPose::Face] < 0 ? -1 : 1;
        const Vector2 hip{pose.v[FightPose::HipX], pose.v[FightPose::HipY]};
        return hip + TurnedClockwise(own - hip, -pose.v[FightPose::Turn]);
    };
    auto hand = [&](const Key& key, int on, int place) { return on >= 0 ? held(on) : Vector2{key.pose.v[place], key.pose.v[place + 1]}; };
    for (auto [on, place] : {std::pair{&Key::nearOn, FightPose::NearX}, {&Key::farOn, FightPose::FarX}}) {
        const Vector2 a = hand(from, from.*on, place), b = hand(to, to.*on, place);
        pose.v[place] = std::lerp(a.x, b.x, t);
        pose.v[place + 1] = std::lerp(a.y, b.y, t);
    }
    return pose;
}

std::vector<float> FightMove::ShotTimes() const
{
    std::vector<float> times;
    for (const ShotKey& key : m_shots) times.push_back(key.time);
    if (times.empty()) times.push_back(0);
    return times;
}

FightMove::Shot FightMove::ShotAt(float time) const
{
    for (size_t i = 0; i < m_shots.size(); i++) {
        if (i + 1 < m_shots.size() && m_shots[i + 1].time <= time) continue;
        const ShotKey &from = m_shots[i], &to = m_shots[std::min(i + 1, m_shots.size() - 1)];
        const float t = to.time > from.time ? Eased((time - from.time) / (to.time - from.time), Ease::Smooth) : 0;
        return {std::lerp(from.shot.x, to.shot.x, t), std::lerp(from.shot.y, to.shot.y, t), std::lerp(from.shot.zoom, to.shot.zoom, t)};
    }
    return {};
}
