# What the project stands on, all from Debian's packages.
find_package(Threads REQUIRED)
find_package(PkgConfig REQUIRED)
find_package(CURL REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(ZLIB REQUIRED)
find_package(fmt REQUIRED)
find_package(nlohmann_json REQUIRED)
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2)
pkg_check_modules(EPOXY REQUIRED IMPORTED_TARGET epoxy)
pkg_check_modules(OPENAL REQUIRED IMPORTED_TARGET openal)
pkg_check_modules(VORBIS REQUIRED IMPORTED_TARGET vorbisfile)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(HARFBUZZ REQUIRED IMPORTED_TARGET harfbuzz)
pkg_check_modules(ICU REQUIRED IMPORTED_TARGET icu-uc)
pkg_check_modules(LZ4 REQUIRED IMPORTED_TARGET liblz4)
pkg_check_modules(EXPAT REQUIRED IMPORTED_TARGET expat)

add_library(engine_packages INTERFACE)
target_link_libraries(engine_packages INTERFACE ZLIB::ZLIB
  Threads::Threads PkgConfig::SDL2 PkgConfig::EPOXY PkgConfig::OPENAL PkgConfig::VORBIS PkgConfig::FREETYPE PkgConfig::HARFBUZZ PkgConfig::ICU
  CURL::libcurl OpenSSL::SSL nlohmann_json::nlohmann_json)

if(BUILD_TESTING OR BUILD_BENCHMARKS)
  find_package(GTest REQUIRED)
endif()
if(BUILD_BENCHMARKS)
  find_package(benchmark REQUIRED)
endif()
