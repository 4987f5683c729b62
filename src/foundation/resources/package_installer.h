#pragma once

namespace AssetBundles {

/// Lays the package's documents into the data folder, as an installer does: the first start after new content need not
/// wait for them. A damaged one is left out, and the older copy stays.
void InstallDocuments();

}    // namespace AssetBundles
