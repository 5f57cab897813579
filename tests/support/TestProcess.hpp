#pragma once

#include <spawn.h>
#include <sys/wait.h>

#include <map>
#include <stdexcept>
#include <string>
#include <vector>

// Runs one disabled test of this very program in a process of its own, for tests with several clients: a program has
// one runtime. What the test has to know stands in its environment.
class TestProcess {
 public:
  TestProcess(const std::string& test, const std::map<std::string, std::string>& environment) {
    std::vector<std::string> words{"other", "--gtest_filter=" + test, "--gtest_also_run_disabled_tests",
                                   "--gtest_brief=1"};
    std::vector<std::string> values;
    for (const auto& [name, value] : environment) values.push_back(name + "=" + value);
    if (posix_spawn(&_id, "/proc/self/exe", nullptr, nullptr, pointers(words).data(), pointers(values).data()) != 0) {
      throw std::runtime_error("no process for " + test);
    }
  }
  ~TestProcess() { Passes(); }
  TestProcess(const TestProcess&) = delete;

  // Waits for the end of the process, and tells whether its test has passed.
  bool Passes() {
    if (_id != 0) waitpid(std::exchange(_id, 0), &_status, 0);
    return _status == 0;
  }

 private:
  static std::vector<char*> pointers(std::vector<std::string>& texts) {
    std::vector<char*> all;
    for (std::string& text : texts) all.push_back(text.data());
    all.push_back(nullptr);
    return all;
  }

  pid_t _id = 0;
  int _status = -1;
};
