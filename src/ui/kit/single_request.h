// A request that pays or claims. It goes out once: until its answer has come, or the connection is lost that
// would bring it, another press sends nothing. What the answer will need is kept as it was sent; meanwhile
// the player may have typed or chosen something else.
//
//   SingleRequest<mtPtclExchange_body> exchange_{*this};  // the record says all that is needed
//   exchange_.onSuccess<mtPtclExchange_resp>([this](const auto& reply, const auto&) { exchanged(reply); });
//   exchange_.send({.ucType = goods});
//
//   SingleRequest<std::uint32_t> founding_{*this};  // it doesn't say what it costs
//   founding_.onReply<mtPtclGUCreate_resp>(
//       [this](const auto& reply, std::uint32_t price) { dealGUCreate(reply, price); });
//   founding_.sendFor(price, guild);
//
//   SingleRequest<mtPtclLottery_invoke> draw_{*this};  // others ask the same: which answer is for this one?
//   draw_.onReply<mtPtclLottery_resp>(
//       [this](const auto& reply, const auto&) { drawn(reply); },
//       [](const auto& reply, const auto& sent) { return reply.ucType == sent.ucType; });
//
//   SingleRequest<int> cardCounter_{*this};  // nothing has to be kept, and nobody waits
//   if (cardCounter_.begin(0, E_CMD_FL_DDZ_REM_CARD)) SceneMgr::getInstance().send(E_CMD_FL_DDZ_REM_CARD);
//
// Answers to the requests of others are not heard. A view has one of them for each reply. When it is closed
// before the answer, or the server says that he has too little, the core asks the server what the player owns.
#pragma once

#include <functional>
#include <utility>

#include "core/scene/events.h"
#include "core/scene/pending_request.h"
#include "ui/base_view.h"

template <class Sent>
class SingleRequest : public PendingRequest {
 public:
  explicit SingleRequest(BaseView& view) : view_(view) {}
  ~SingleRequest() override {
    if (isOut()) engine::send(events::kAnswerMissed);
  }

  // Each is false while the last one is out.
  bool send(const Sent& record) { return sendFor(record, record); }
  template <class... What>
  bool sendFor(Sent sent, const What&... what) {  // `what` as for BaseView::request
    if (!begin(std::move(sent), keyOf(what...))) return false;
    view_.request(what...);
    return true;
  }
  bool begin(Sent sent, const MessageKey& request) {
    if (!goOut(request.id)) return false;
    sent_ = std::move(sent);
    return true;
  }

  void withdraw() { comeBack(); }  // what it was for is over: nobody waits for its answer any more

  const Sent& sent() const { return sent_; }  // the last one

  // Tells the answer from those that others get to the same request; without it every one counts.
  template <class Reply>
  using IsMine = std::function<bool(const Reply& reply, const Sent& sent)>;

  // `f(reply, sent)`; the key is needed for records that don't know theirs.
  template <class Reply, class F>
  void onReply(const MessageKey& key, F f, IsMine<Reply> isMine = {}) {
    view_.claimReply<Reply>(
        key,
        [this, isMine = std::move(isMine)](const Reply& reply) { return !isMine || isMine(reply, sent_); },
        [this, f = std::move(f)](const Reply& reply) mutable {
          if (!comeBack()) return;
          if constexpr (requires { reply.sResult; }) checkPurse(reply.sResult);
          f(reply, Sent(sent_));  // it may send the next one
        });
  }
  template <KnowsItsKey Reply, Handler F>
  void onReply(F f, IsMine<Reply> isMine = {}) {
    onReply<Reply>(keyOf<Reply>(), std::move(f), std::move(isMine));
  }
  // `failed(result)` hears any other result; without it the player is told.
  template <class Reply, class F>
  void onSuccess(const MessageKey& key, F f, std::function<void(int result)> failed = {},
                 IsMine<Reply> isMine = {}) {
    const auto deal = [this, f = std::move(f), failed = std::move(failed)](const Reply& reply,
                                                                           const Sent& sent) mutable {
      if (reply.sResult == OK)
        f(reply, sent);
      else if (failed)
        failed(reply.sResult);
      else
        view_.showFailure(reply.sResult);
    };
    onReply<Reply>(key, deal, std::move(isMine));
  }
  template <KnowsItsKey Reply, Handler F>
  void onSuccess(F f, std::function<void(int result)> failed = {}, IsMine<Reply> isMine = {}) {
    onSuccess<Reply>(keyOf<Reply>(), std::move(f), std::move(failed), std::move(isMine));
  }

 private:
  BaseView& view_;
  Sent sent_{};
};
