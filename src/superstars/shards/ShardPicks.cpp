#include "superstars/shards/ShardPicks.h"

#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

#include <algorithm>
#include <numeric>

static int64_t DivideUp(int64_t amount, int64_t by) { return (amount + by - 1) / by; }

void ShardPicks::SetSources(List<Source> sources)
{
    m_sources = std::move(sources);
    m_unit = 1;
    for (const Source& source : m_sources) {
        source->shardPicked = std::min(source->shardPicked, source->owned);
        if (source->rate > 0) m_unit = std::lcm(m_unit, int64_t(source->rate));
    }
    Count();
}

void ShardPicks::Count()
{
    m_picked = 0;
    for (const Source& source : m_sources) m_picked += Worth(*source) * source->shardPicked;
}

int64_t ShardPicks::Possible() const
{
    int64_t parts = 0;
    for (const Source& source : m_sources)
        if (source->isSelected) parts += Worth(*source) * source->owned;
    return parts;
}

bool ShardPicks::IncreaseTo(int shards)
{
    const int64_t target = shards * m_unit, before = m_picked;
    for (const Source& source : m_sources) {
        if (m_picked >= target) break;
        const int64_t worth = Worth(*source), left = source->owned - source->shardPicked;
        if (!source->isSelected || worth <= 0 || left <= 0) continue;
        const int64_t taken = std::min(DivideUp(target - m_picked, worth), left);
        source->shardPicked += int(taken);
        m_picked += taken * worth;
    }
    return m_picked != before;
}

// Those that were taken last go back first.
bool ShardPicks::DecreaseTo(int shards)
{
    const int64_t target = std::max(shards, 0) * m_unit, before = m_picked;
    for (auto source = m_sources.rbegin(); source != m_sources.rend() && m_picked > target; ++source) {
        const int64_t worth = Worth(**source);
        if (worth <= 0 || (*source)->shardPicked <= 0) continue;
        const int64_t back = std::min((m_picked - target) / worth, int64_t((*source)->shardPicked));
        const bool isCut = back < (*source)->shardPicked;
        (*source)->shardPicked -= int(back);
        m_picked -= back * worth;
        if (isCut) break;
    }
    return m_picked != before;
}

void ShardPicks::Clear()
{
    for (const Source& source : m_sources) source->shardPicked = 0;
    m_picked = 0;
}

void ShardPicks::Toggle(ShardConversionWrestlerTileData& source)
{
    source.isSelected = !source.isSelected;
    source.shardPicked = 0;
    Count();
}

void ShardPicks::SelectAll(bool selected)
{
    for (const Source& source : m_sources) source->isSelected = selected;
    Clear();
}

Map<std::string, int> ShardPicks::ByID() const
{
    Map<std::string, int> picks;
    for (const Source& source : m_sources)
        if (source->shardPicked > 0) picks.Set(std::string(source->wrestler->Form->ID), source->shardPicked);
    return picks;
}
Map<Ptr<WrestlerItem>, int> ShardPicks::BySuperstar() const
{
    Map<Ptr<WrestlerItem>, int> picks;
    for (const Source& source : m_sources)
        if (source->shardPicked > 0) picks.Set(source->wrestler, source->shardPicked);
    return picks;
}
