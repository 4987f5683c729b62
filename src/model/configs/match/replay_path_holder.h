#pragma once

#include <string>
#include <vector>

#include "engine/core/object.h"

namespace Kesh::Pylk::Serializer {
class Serializer;
}
namespace Shared::Messages::ReplayRecording {
class IReplayStorage;
struct RecordedReplay;
}    // namespace Shared::Messages::ReplayRecording

namespace Shared::Messages::Configs {

struct ReplayData;

/// Lets a tool choose one of several replay files for a prepared opponent, and fills in what the file says.
/// A file that cannot be read throws and leaves the opponent as it was.
class ReplayPathHolder : public Object {
public:
    ReplayPathHolder() = default;    // without files
    ReplayPathHolder(std::vector<std::string> paths, const Ref<ReplayData>& replayData,
                     const Ref<ReplayRecording::IReplayStorage>& storage,
                     const Ref<Kesh::Pylk::Serializer::Serializer>& serializer);

    bool Empty() const { return !_storage; }
    const std::vector<std::string>& DisplayPaths() const { return _displayPaths; }    // file names, bare
    int SelectedIndex() const { return _selectedIndex; }                              // -1: none
    int BytesLength() const;

    void SetPath(int index);    // an opponent that has a match already only changes the selection
    void Reload();              // overwrites the opponent with the chosen file
    void UpdateReplayVersion();

private:
    Ref<ReplayRecording::RecordedReplay> Load(int index) const;
    void FillFrom(const ReplayRecording::RecordedReplay& replay, bool isAnew);    // what the opponent has already stays

    std::vector<std::string> _paths;
    std::vector<std::string> _displayPaths;
    Handle<ReplayData> _replayData;
    Ref<ReplayRecording::IReplayStorage> _storage;
    Ref<Kesh::Pylk::Serializer::Serializer> _serializer;
    int _selectedIndex = -1;
};

}    // namespace Shared::Messages::Configs
