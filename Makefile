# make run | dev | test | random | bench | build-cost | format: everything from a fresh clone. Tools and libraries: packages.txt.

.PHONY: run dev test random bench build-cost format packages
.DEFAULT_GOAL := run

# A checkout that was copied or renamed brings build folders that still build the old one. Remove them.
$(shell for link in build/*/source; do [ ! -h "$$link" ] || [ "$$link" -ef . ] || rm -rf "$${link%/source}"; done)

packages:
	@cmake/install-packages

build/%/build.ninja: | packages
	@cmake --preset $* >build/$*.log 2>&1 || { cat build/$*.log; exit 1; }

run: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/release/build.ninja
	@ninja -C build/release app server
	@cmake/play build/release $(ARGS)

# The same with the developers' tools: F1 opens their menu.
dev: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/release/build.ninja
	@ninja -C build/release dev server
	@PROGRAM=dev cmake/play build/release $(ARGS)

test: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/test/build.ninja
	@ninja -C build/test
	@cd build/test && ctest --output-on-failure -j$$(nproc)

# Somebody who does anything whatever, for longer than the tests let him: make random SEED=7 ACTIONS=20000. His diary
# is build/random/7.txt.
random: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/test/build.ninja
	@ninja -C build/test test-game
	@RANDOM_SEED=$(or $(SEED),1) RANDOM_ACTIONS=$(or $(ACTIONS),20000) ctest --test-dir build/test -R RandomPlayer --verbose

bench: packages
	@mkdir -p build
	@$(MAKE) --no-print-directory build/release/build.ninja
	@ninja -C build/release benchmarks
	@build/release/benchmarks $(ARGS)

# Builds everything twice from scratch, which takes longer than all benchmarks.
build-cost: packages
	@mkdir -p build
	@cmake/measure-build

format: packages
	@git ls-files -co --exclude-standard '*.h' '*.cpp' | xargs clang-format-19 -i
