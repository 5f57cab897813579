#pragma once

#include <memory>

// What managers of all classes have in common, so that whoever asks for one needn't know the runtime.
class AnySingleton {
 protected:
  static void atEnd(void (*forget)());               // of the runtime
  static void dropLater(std::shared_ptr<void> old);  // with the coming frame
};

// A manager that there is one of, made when it is first asked for:
//
//   class MatchManager : public Singleton<MatchManager> { … };
//   TheMatch().Clear();
//
// It lives as long as the runtime. For the main thread only. One with many signals or records declares its constructor
// and destructor and defines them in its source file; otherwise every source that calls it compiles them again.
template <class T>
class Singleton : AnySingleton {
 public:
  Singleton(const Singleton&) = delete;
  Singleton& operator=(const Singleton&) = delete;

  static T& Instance() {
    if (!_instance) {
      _instance = std::make_unique<T>();
      atEnd([] { _instance.reset(); });
      static_cast<Singleton&>(*_instance).OnInstance();
    }
    return *_instance;
  }
  static bool IsInstance() { return _instance != nullptr; }
  // The next access makes a new manager. The old one may be at work: it goes with the coming frame.
  static void Forget() { dropLater(std::shared_ptr<T>(std::move(_instance))); }

 protected:
  Singleton() = default;
  virtual ~Singleton() = default;

  // One-time set-up, which may use Instance already.
  virtual void OnInstance() {}

 private:
  static inline std::unique_ptr<T> _instance;
};
