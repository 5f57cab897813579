#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "round/MatchStage.hpp"
#include "shot/SimulatorManager.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

namespace fs = std::filesystem;

namespace {

bool refers(const Member& member) {
  if (!member.Type->Parts) return member.Type->Reference != nullptr;
  return std::ranges::any_of(member.Type->Parts(member.Data), refers);
}

// Finds components that refer to others and stand below one of their own kind.
void findSecondOnes(const SceneObject& object, const std::vector<std::string_view>& above, const std::string& path,
                    std::vector<std::string>& found) {
  std::vector<std::string_view> here = above;
  for (const Ref<Component>& component : object.All<Component>(true)) {
    if (&component->Object() != &object) break;
    const ComponentKind& kind = ComponentKind::Of(*component);
    if (!std::ranges::any_of(kind.Members(*component), refers)) continue;
    if (std::ranges::count(above, kind.Name) > 0) found.push_back(path + ": " + std::string(kind.Name));
    here.push_back(kind.Name);
  }
  for (const Ref<SceneObject>& child : object.Children()) {
    findSecondOnes(*child, here, path + "/" + child->Name(), found);
  }
}

}  // namespace

// A template that is drawn alone doesn't know in what it will stand. If a part of it refers to that, a second one is
// made for it, hidden and useless.
TEST(DrawnTemplates, BringNoSecondOneOfWhatTheyStandIn) {
  RecordingLog log;  // some files are only a part of others, and complain when they are alone
  RecordingHost host;
  host.Folders.Content = "content";
  host.Assets = ::Assets(host.Folders);
  Stage stage;
  const fs::path folder = "content/resources/UI/Prefab";
  std::vector<Ref<SceneObject>> roots;
  for (const auto& file : fs::recursive_directory_iterator(folder)) {
    if (file.is_regular_file())
      roots.push_back(Templates::Find(fs::relative(file, folder).replace_extension().string()));
  }
  for (const ComponentKind& kind : {ComponentKind::Of<MatchStage>(), ComponentKind::Of<SimulatorManager>()}) {
    roots.push_back(Templates::MakeBlank(kind, &Templates::Shelf(), std::string(kind.Name)));
  }
  std::vector<std::string> found;
  for (const Ref<SceneObject>& root : roots) findSecondOnes(*root, {}, root->Name(), found);
  EXPECT_EQ(found, std::vector<std::string>());
}
