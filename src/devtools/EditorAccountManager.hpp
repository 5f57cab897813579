#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/Singleton.hpp"

// Accounts that developers can play with.
class EditorAccountManager : public Singleton<EditorAccountManager> {
 public:
  std::vector<std::string> availableAccountList;
  bool useExistAccount = false;
  std::string selectedAccountUID;
};
