#include "app/Patch.hpp"
#include "app/Round.hpp"
#include "engine/DeviceFacts.hpp"
#include "engine/Host.hpp"
#include "engine/Runtime.hpp"

int main() {
  DataFolders folders = DataFolders::OfUser();
  const UseHost<DataFolders> used(folders);
  Runtime runtime;
  if (!PatchContent()) return 1;
  SceneObject::Create("physics").Add<BallPhysics>();
  if (BallPhysics::Instance()->CurModel() == nullptr) return 1;
  return Round().Play() ? 0 : 1;
}
