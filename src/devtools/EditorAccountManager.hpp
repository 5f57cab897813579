#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "foundation/Singleton.hpp"

// Accounts that developers can play with. They stand in UserData/AccountsData.txt beside the content, one on a line.
// The functions are only there in a program that has the developers' tools.
class EditorAccountManager : public Singleton<EditorAccountManager> {
 public:
  std::vector<std::string> availableAccountList;
  bool useExistAccount = false;
  std::string selectedAccountUID;

  // Without a file the list is empty.
  void LoadAccountList();
  // Adds an account to the file, unless it is on the list. The next LoadAccountList shows it.
  void AddNewAccount(const std::string& account) const;

 private:
  static std::filesystem::path filePath();
};
