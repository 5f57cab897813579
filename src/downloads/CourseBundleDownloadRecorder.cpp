/*
 * Keeps one preferences key per downloaded tour, where the key's presence counts and not its
 * value, and finds the notes again by trying every number below MostTours.
 */
#include "downloads/CourseBundleDownloadRecorder.hpp"

#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Text.hpp"

namespace {
constexpr std::int32_t MostTours = 100;
}

std::string CourseBundleDownloadRecorder::MakeCourseString(std::int32_t number) { return "c" + ToText(number, "D2"); }

bool CourseBundleDownloadRecorder::Add(std::int32_t tour) {
  // A known tour ends here, so nothing is written or saved a second time.
  if (IsContain(tour)) return false;
  Host<Preferences>().SetInt(MakeCourseString(tour), 1);
  Host<Preferences>().Save();
  return true;
}

bool CourseBundleDownloadRecorder::IsContain(const std::string& key) const { return Host<Preferences>().Has(key); }

std::vector<CourseBundleDownloadRecorder::Data> CourseBundleDownloadRecorder::GetCourses() const {
  std::vector<Data> courses;
  for (std::int32_t i = 0; i < MostTours; ++i) {
    const std::string key = MakeCourseString(i);
    if (IsContain(key)) courses.push_back({key, Host<Preferences>().GetInt(key)});
  }
  return courses;
}

void CourseBundleDownloadRecorder::Clear() {
  for (std::int32_t i = 0; i < MostTours; ++i) Host<Preferences>().Delete(MakeCourseString(i));
  // One save covers the hundred deletions.
  Host<Preferences>().Save();
}
