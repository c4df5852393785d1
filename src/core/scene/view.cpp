/*
 * Looks up the text of a result and shows it as a notice.
 */
#include "core/scene/view.h"

#include "core/texts.h"

void RunningView::showFailure(int result, Answer confirmed) {
  showNotice(texts::failure(result), std::move(confirmed));
}
