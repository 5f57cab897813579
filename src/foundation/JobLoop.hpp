#pragma once

#include <deque>
#include <functional>
#include <iterator>
#include <utility>

#include "engine/Component.hpp"
#include "engine/Ptr.hpp"
#include "engine/Time.hpp"
#include "foundation/JobUpdater.hpp"

namespace golf {

// Jobs that run one after the other, each in many steps, spread over frames. What the two kinds of loop share.
// The parameters are handed on as they are: a job that fills a record has a Ptr to it.
template <class T1, class T2>
class JobLoop {
 public:
  using JobFinish = std::function<void(const T1&, const T2&)>;

  JobLoop() = default;
  JobLoop(const JobLoop&) = delete;
  JobLoop& operator=(const JobLoop&) = delete;
  ~JobLoop() { mDoLoopIt.Stop(); }

  int mQueueSize = 1;  // how many jobs may wait; the oldest one gives way, without its callback

  void Start(T1 param1, T2 param2, JobFinish onFinish = nullptr) {
    mQueue.push_back({std::move(param1), std::move(param2), std::move(onFinish)});
    if (int(mQueue.size()) > mQueueSize) mQueue.pop_front();
    mBreak.Start();
  }

  // Ends the running job before its next step, unless a new one is started before that.
  void Stop(bool runFinish) {
    mBreak.Stop(runFinish);
    for (const Job& job : std::exchange(mJobQueue, {})) {
      if (runFinish) job.Finish();
    }
  }

 protected:
  struct Job {
    T1 mParam1;
    T2 mParam2;
    JobFinish mFinish;

    void Finish() const {
      if (mFinish) mFinish(mParam1, mParam2);
    }
  };

  bool takeOver() {
    auto waiting = std::exchange(mQueue, {});
    if (!mBreak.Break) std::move(waiting.begin(), waiting.end(), std::back_inserter(mJobQueue));
    return !waiting.empty();
  }
  Job nextJob() {
    Job job = std::move(mJobQueue.front());
    mJobQueue.pop_front();
    return job;
  }
  // Ends a job: its last step is done, or the loop was stopped.
  void end(const Job& job) {
    if (!mBreak.Break) return job.Finish();
    if (mBreak.RunFinish) job.Finish();
    mJobQueue.clear();
  }

  std::deque<Job> mQueue;
  std::deque<Job> mJobQueue;
  WaitJobStop mBreak;
  RoutineHandle mDoLoopIt;
};

// Runs jobs with two functions, one that starts a job and one for each step. Time is measured by a T3.
template <class T1, class T2, class T3>
class CoroutineLoop3 : public JobLoop<T1, T2> {
 public:
  using JobProcess = std::function<bool(const T1&, const T2&, T3&)>;  // false: no start, or no further step

  CoroutineLoop3() = default;
  CoroutineLoop3(JobProcess initParam, JobProcess job, Component& host) {
    Init(std::move(initParam), std::move(job), host);
  }

  void Init(JobProcess initParam, JobProcess job, Component& host) {
    this->Stop(false);
    this->mDoLoopIt.Stop();
    _initProcesss = std::move(initParam);
    _processs = std::move(job);
    this->mDoLoopIt = host.StartRoutine(loop(1000));
  }

 private:
  Routine loop(int stepLimit) {
    int steps = 0;
    for (;;) {
      if (!this->takeOver()) co_await NextFrame();
      while (!this->mJobQueue.empty()) {
        const auto job = this->nextJob();
        _loopParam.Init();
        if (!_initProcesss(job.mParam1, job.mParam2, _loopParam)) continue;
        while (!this->mBreak.Break && _processs(job.mParam1, job.mParam2, _loopParam)) {
          if (_loopParam.UpdateAccumTime(Time::Delta()) > 0) co_await NextFrame();
          if (++steps > stepLimit) {
            steps = 0;
            co_await NextFrame();
          }
        }
        this->end(job);
      }
    }
  }

  JobProcess _initProcesss;
  JobProcess _processs;
  T3 _loopParam;
};

// What a loop does with its jobs, as an object.
template <class T1, class T2>
class JobInteface {
 public:
  virtual ~JobInteface() = default;
  virtual bool LoopProcess(const T1& param1, const T2& param2) = 0;  // false: that was the last step
  virtual bool LoopInit(const T1& param1, const T2& param2) = 0;     // false: drop the job
  virtual Ptr<JobUpdater> CreateUpdater() { return Ptr<JobUpdater>::Make(); }
};

// Runs jobs by a JobInteface: each as fast as its updater allows, and at most one a frame.
template <class T1, class T2>
class CoroutineLoop1 : public JobLoop<T1, T2> {
 public:
  CoroutineLoop1() = default;
  CoroutineLoop1(Ptr<JobInteface<T1, T2>> job, Component& host) { Init(std::move(job), host); }

  // A loop that runs already goes on with the new definition.
  void Init(Ptr<JobInteface<T1, T2>> job, Component& host) {
    this->Stop(false);
    _job = std::move(job);
    _loopUpdater = _job->CreateUpdater();
    if (!this->mDoLoopIt.IsRunning()) this->mDoLoopIt = host.StartRoutine(loop());
  }

 private:
  Routine loop() {
    for (;;) {
      if (!this->takeOver()) co_await NextFrame();
      while (!this->mJobQueue.empty()) {
        const auto job = this->nextJob();
        if (!_job->LoopInit(job.mParam1, job.mParam2)) continue;
        while (!this->mBreak.Break && _job->LoopProcess(job.mParam1, job.mParam2)) {
          if (_loopUpdater->UpdateAccumTime(Time::Delta()) > 0) co_await NextFrame();
        }
        const bool complete = !this->mBreak.Break;
        this->end(job);
        if (complete) co_await NextFrame();
      }
    }
  }

  Ptr<JobInteface<T1, T2>> _job;
  Ptr<JobUpdater> _loopUpdater;
};

}  // namespace golf
