// The work that a loading layer drives. Scenes mix it in beside their view.
#pragma once

#include <memory>

class LoadingLayer;

class LoadingDelegate {
 public:
  LoadingDelegate() = default;
  LoadingDelegate(const LoadingDelegate&) = delete;
  LoadingDelegate& operator=(const LoadingDelegate&) = delete;
  virtual ~LoadingDelegate() = default;

  virtual void excuTask(LoadingLayer&) {}              // once, in the layer's first frame
  virtual int onProgress(LoadingLayer&) { return 0; }  // every frame; exactly 100 ends the loading
  virtual void compeletTask() {}                       // once, when it has ended
  virtual void stopTask(LoadingLayer&) {}              // whenever the layer leaves, also after that

 private:
  friend class LoadingLayer;
  // The layer forgets a delegate that is gone.
  std::shared_ptr<LoadingDelegate*> self_ = std::make_shared<LoadingDelegate*>(this);
};
