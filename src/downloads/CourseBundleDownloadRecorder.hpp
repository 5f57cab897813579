#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/Singleton.hpp"

// Remembers on this device which tours' courses have been downloaded.
class CourseBundleDownloadRecorder : public Singleton<CourseBundleDownloadRecorder> {
 public:
  struct Data {
    std::string name;
    std::int32_t version = 0;
    friend bool operator==(const Data&, const Data&) = default;
  };

  static std::string MakeCourseString(std::int32_t number);  // 5 is "c05"

  // Notes a tour. False when it was known before.
  bool Add(std::int32_t tour);
  bool IsContain(std::int32_t tour) const { return IsContain(MakeCourseString(tour)); }
  bool IsContain(const std::string& key) const;
  // GetCourses and Clear look at the courses 0 to 99.
  std::vector<Data> GetCourses() const;
  void Clear();
};
