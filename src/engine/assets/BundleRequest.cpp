#include "engine/assets/BundleRequest.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/core/readers/Zip.h"

std::string BundleRequest::Complete()
{
    std::string problem;
    m_bundle = Bundle::FromBytes(Data(), &problem);
    return problem;
}

CachedBundleRequest::CachedBundleRequest(std::string_view url, Hash128 hash)
    : FileDownload(url, BundleCache::FileOf(url, hash), hash.ToText())
{
    SetCheck(ZipArchive::IsWhole);
    KeepExisting();
}

std::string CachedBundleRequest::Complete()
{
    std::string problem = FileDownload::Complete();
    if (!problem.empty()) return problem;
    m_bundle = Bundle::Open(GetFile(), &problem);
    BundleCache::NoteUse(GetFile(), BytesReceived());
    return problem;
}
