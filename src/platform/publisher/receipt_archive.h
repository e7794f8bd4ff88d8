#pragma once

#include "platform/publisher/books.h"

#include <filesystem>

namespace platform {

/// Keeps old receipts out of what is handed in at every save, without forgetting any.
///
/// They go in batches into files that all devices share and that never change. Each batch names the one before it, and
/// the hospital names the latest, so whoever takes over a hospital finds all of its receipts.
class ReceiptArchive {
public:
    ReceiptArchive(Books& books, std::filesystem::path folder) : books_(books), folder_(std::move(folder)) {}

    /// Does nothing until there are enough receipts for a batch. Throws when it can't be written; nothing has changed
    /// then.
    void putAwayBatch();
    /// Reads all batches into the books' archive, after the books have taken over another hospital.
    void fetchAll();

private:
    Books& books_;
    std::filesystem::path folder_;
};

}  // namespace platform
